#pragma once
#include "run/lanes/SplineTracker.h"

// The way over to the next lane. The runner's tracker is put there at once; a copy runs on along the lane that he has
// left, and he is eased from one to the other. Every state in which he can change lanes has one.
class LaneChange {
public:
    bool IsUnderWay() const { return m_underWay; }
    float StrafeTimer() const { return m_strafeTimer; }
    float StrafeDuration() const { return m_strafeDuration; }
    SideDirection StrafeDirection() const { return m_strafeDirection; }
    float Ease() const; // from 0 to 1

    // Both answer false, and change nothing, at the edge of the track.
    bool Start(SideDirection direction, float duration, Vector3 from, float smoothness);
    // For jumps and rolls, where a second swipe turns the change round or carries it one lane further.
    bool Steer(SideDirection direction, float duration, Vector3 from);

    // What is left of it, for the state that takes over: in that much time, or in the time that it has left.
    LaneChange ContinueInTime(float remainingTime) const;
    LaneChange Continue() const { return ContinueInTime(m_strafeDuration - m_strafeTimer); }

    // Moves the runner's tracker on, and answers with his place on the ground; also while none is under way.
    LightweightTransform Advance();
    // The same for a state that has moved the tracker itself, by that distance.
    LightweightTransform AdvancePostUpdate(float distance);

private:
    bool MoveOver(SideDirection direction, SplineTracker oldLane);
    void Restart(float duration, Vector3 from);

    bool m_underWay = false;
    SplineTracker m_originalSplineTracker;
    SideDirection m_strafeDirection = SideDirection::Left;
    float m_strafeTimer = 0, m_strafeDuration = 0, m_strafeSmoothness = 1;
    float m_initialRight = 0; // how far beside the old lane it began
    Vector3 m_lastStrafePosition;
};
