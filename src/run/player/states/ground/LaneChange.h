#pragma once
#include "run/lanes/SplineTracker.h"

// Moves the runner smoothly to the next lane. The runner's SplineTracker is on the new lane from the start.
class LaneChange {
public:
    bool IsUnderWay() const { return m_underWay; }
    float StrafeTimer() const { return m_strafeTimer; }
    float StrafeDuration() const { return m_strafeDuration; }
    SideDirection StrafeDirection() const { return m_strafeDirection; }
    float Ease() const; // smoothed progress from 0 to 1

    // Returns false if there is no lane on that side.
    bool Start(SideDirection direction, float duration, Vector3 from, float smoothness);
    // Like Start(), but can also interrupt a lane change. The runner then goes back, or one lane further.
    bool Steer(SideDirection direction, float duration, Vector3 from);

    // Returns the rest of this lane change, so that the next state can finish it in `remainingTime` seconds.
    LaneChange ContinueInTime(float remainingTime) const;

    // Moves the runner forwards by one frame. Returns the new position on the ground, which is between two lanes during
    // a lane change.
    LightweightTransform Advance();
    // Like Advance(), for callers that have already moved the runner's tracker by `distance`.
    LightweightTransform AdvancePostUpdate(float distance);

private:
    bool MoveOver(SideDirection direction, SplineTracker oldLane);
    void Restart(float duration, Vector3 from);

    bool m_underWay = false;
    SplineTracker m_originalSplineTracker;
    SideDirection m_strafeDirection = SideDirection::Left;
    float m_strafeTimer = 0, m_strafeDuration = 0, m_strafeSmoothness = 1;
    float m_initialRight = 0; // sideways distance from the old lane when the lane change began
    Vector3 m_lastStrafePosition;
};
