#pragma once
#include "core/Engine.h"

// Records the path of its object during the last 20 seconds, in red where the object moves backwards. Nothing draws the
// path yet. Limits the game to 30 frames per second.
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

private:
    Vector3 previousPos, newPosition;
    int frameCounter = 0;
    std::deque<Line> m_lines;

    DESCRIBE(DebugLine, Component)
};
