#pragma once
#include "core/Engine.h"

// The slow swaying of a character that hovers in the air. Fades in and out.
class Drift {
public:
    // Advances the character's swaying by one frame. Returns how far the character has swayed from its place, in local
    // space. `speed` is in radians per second.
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
