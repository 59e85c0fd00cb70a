#pragma once
#include "core/Engine.h"

// The slow swaying of somebody who hangs in the air. It fades in and out.
class Drift {
public:
    // Moves on by one frame, and answers with the offset in his own axes. Speeds are radians a second.
    Vector3 Advance(bool on, Vector3 offsets, Vector3 speed, float fadeRate) {
        m_strength = MoveTowards(m_strength, on, fadeRate * Clock::FrameTime());
        m_angles += speed * Clock::FrameTime();
        return glm::cos(m_angles) * offsets * m_strength;
    }
    void Stop() { m_strength = 0; }

private:
    Vector3 m_angles;
    float m_strength = 0;
};
