#pragma once
#include "core/Engine.h"
#include "run/player/jumps/IJumpCurve.h"

// A jump along a given curve, used for springs. Keeps a reference to the curve, which must outlive the jump.
class JumpAnimationCurve final : public IJumpCurve {
public:
    JumpAnimationCurve(float groundHeight, const Curve& curve) : m_groundHeight(groundHeight), m_jumpAnimCurve(curve) {}

    float JumpDuration() const override { return m_jumpAnimCurve.EndTime(); }
    float CalculateHeight(float time) const override { return m_groundHeight + m_jumpAnimCurve.Evaluate(time); }

private:
    float m_groundHeight;
    const Curve& m_jumpAnimCurve;
};
