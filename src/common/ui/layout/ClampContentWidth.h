#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

#include <optional>

namespace engine {
class Rectangle;
}

// Pulls one rectangle in from both sides while its parent is too wide. It looks at every activation, and when asked.
class ClampContentWidth : public UiComponent {
public:
    void SetTransformOffsets();

protected:
    void OnEnable() override { SetTransformOffsets(); }

private:
    Ref<Rectangle> m_target; // else its own
    float m_maximumWidth = 0;

    std::optional<Vector2> m_authoredSides; // the left and right offsets

    DESCRIBE(ClampContentWidth, UiComponent, m_target, m_maximumWidth, SetTransformOffsets)
};
