#pragma once
#include "core/Engine.h"

// Draws the way that its object takes from one fixed step to the next, in red where it goes backwards. While it lives
// the game keeps to 30 frames a second. The debug page gives one to the runner.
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
