#pragma once
#include "core/Engine.h"
#include "run/player/jumps/IJumpCurve.h"

// The parabola of an ordinary jump: height above the starting point. Before and after the jump, the height is 0.
class JumpCurve final : public IJumpCurve {
public:
    JumpCurve(float jumpHeight, float jumpDuration) : m_jumpDuration(jumpDuration), m_jumpHeight(jumpHeight) {}

    float JumpHeight() const { return m_jumpHeight; }
    float JumpDuration() const override { return m_jumpDuration; }
    float CalculateHeight(float time) const override {
        if (m_jumpDuration <= 0) return 0;
        const float fromApex = 2 * Clamp01(time / m_jumpDuration) - 1;
        return (1 - fromApex * fromApex) * m_jumpHeight;
    }

private:
    float m_jumpDuration, m_jumpHeight;
};
