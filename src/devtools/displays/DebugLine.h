#pragma once
#include "core/Engine.h"

// Draws a line along the path of its object, in red where the object moves backwards.
class DebugLine : public Component {
public:
    struct Line {
        Vector3 from, to;
        Colour colour;
        double until;
    };
    const std::deque<Line>& Lines() const { return m_lines; }

protected:
    void OnStart() override;
    void OnFixedUpdate() override;
    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    Vector3 previousPos, newPosition;
    int frameCounter = 0, m_usualFrameRate = 0;
    std::deque<Line> m_lines;

    DESCRIBE(DebugLine, Component)
};
