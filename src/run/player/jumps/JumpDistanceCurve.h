#pragma once
#include "run/player/jumps/JumpCurve.h"

// An ordinary jump at a given speed, with the height as a function of the distance along the track. Used to place rings
// along a jump.
class JumpDistanceCurve {
public:
    JumpDistanceCurve(const JumpCurve& curve, float speed)
        : m_jumpTimeCurve(curve), m_totalDistance(curve.JumpDuration() * speed) {}

    const JumpCurve& JumpTimeCurve() const { return m_jumpTimeCurve; }
    float TotalDistance() const { return m_totalDistance; }
    float CalculateHeight(float distance) const {
        return m_jumpTimeCurve.CalculateHeight(InverseLerp(0, m_totalDistance, distance) *
                                               m_jumpTimeCurve.JumpDuration());
    }

private:
    JumpCurve m_jumpTimeCurve;
    float m_totalDistance;
};
