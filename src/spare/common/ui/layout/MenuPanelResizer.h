#pragma once
#include "core/Engine.h"
#include <vector>

namespace engine {
class Rectangle;
}

// Resizes panels: Expand moves one edge of each panel by m_additionalSpace, and Contract moves the edge back.
class MenuPanelResizer : public Component {
public:
    ENUMERATION(Edges, Top, Bottom)
    ENUMERATION(Movement, Up, Down)

    void Expand() { Animate(0, 1); }
    void Contract() { Animate(1, 0); }
    void ResetToDefault();

protected:
    void OnCreate() override;

private:
    struct ResizeTarget {
        Ref<Rectangle> m_target;
        Edges m_edgeToMove = Edges::Top;
        Movement m_direction = Movement::Up;
        float m_rest = 0; // y offset of the panel's movable edge (top or bottom) before the panel is expanded

        DESCRIBE(ResizeTarget, void, m_target, m_edgeToMove, m_direction)
    };

    void Animate(float from, float to);
    Routine AnimateOffsets(float from, float to);
    void Open(float share);

    std::vector<ResizeTarget> m_ResizeTarget;
    float m_additionalSpace = 240, m_transitionDuration = 0.15f;
    bool m_useEasing = true;

    Ref<Running> m_moving;

    DESCRIBE(MenuPanelResizer, Component, m_ResizeTarget, m_additionalSpace, m_transitionDuration, m_useEasing, Expand,
             Contract, ResetToDefault)
};
