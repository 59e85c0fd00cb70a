#include "run/player/states/ground/LaneChange.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/generation/TrackGenerator.h"

namespace {

SplineTracker& RunnersTracker() { return *Zolt::Tracker()->InternalTracker(); }

}

float LaneChange::Ease() const {
    return Utils::SmoothlyApproach1(m_strafeTimer, 0, m_strafeDuration, m_strafeSmoothness);
}

bool LaneChange::Start(SideDirection direction, float duration, Vector3 from, float smoothness) {
    if (!MoveOver(direction, RunnersTracker().Clone())) return false;
    m_strafeSmoothness = smoothness;
    Restart(duration, from);
    return true;
}

bool LaneChange::Steer(SideDirection direction, float duration, Vector3 from) {
    const ZoltHandling& handling = *Zolt::Handling();
    if (!m_underWay) return Start(direction, duration, from, handling.AirStrafeSmoothness());
    if (direction != m_strafeDirection) return Start(direction, duration, m_lastStrafePosition, m_strafeSmoothness);

    if (!MoveOver(direction, m_originalSplineTracker.Clone())) return false;
    const bool early = m_strafeTimer <= handling.DoubleStrafeCutoffTime();
    Restart(early ? m_strafeDuration - m_strafeTimer : m_strafeTimer, m_lastStrafePosition);
    return true;
}

bool LaneChange::MoveOver(SideDirection direction, SplineTracker oldLane) {
    ZoltSplineTracker& runner = *Zolt::Tracker();
    SplineTracker& tracker = RunnersTracker();
    const auto newLane =
        runner.GetTrack()->GetSplineToSideOf(tracker.Target(), tracker.CurrentSplineTransform(), direction);
    if (!newLane.IsValid()) return false;

    m_originalSplineTracker = std::move(oldLane);
    m_strafeDirection = direction;
    newLane.ApplyTo(tracker);
    runner.OnStrafe();
    return true;
}

void LaneChange::Restart(float duration, Vector3 from) {
    const LightweightTransform& oldLane = m_originalSplineTracker.CurrentSplineTransform();
    m_underWay = true;
    m_strafeTimer = 0;
    m_strafeDuration = duration;
    m_initialRight = Dot(from - oldLane.Location(), oldLane.Right());
    m_lastStrafePosition = from;
}

LaneChange LaneChange::ContinueInTime(float remainingTime) const {
    LaneChange rest = *this;
    if (m_underWay) rest.Restart(remainingTime, m_lastStrafePosition);
    return rest;
}

LightweightTransform LaneChange::Advance() { return AdvancePostUpdate(RunnersTracker().UpdatePosition()); }

LightweightTransform LaneChange::AdvancePostUpdate(float distance) {
    const LightweightTransform& to = RunnersTracker().CurrentSplineTransform();
    if (!m_underWay) return to;

    m_originalSplineTracker.UpdatePositionByDelta(distance);
    LightweightTransform from = m_originalSplineTracker.CurrentSplineTransform();
    from.SetLocation(from.Location() + from.Right() * m_initialRight);
    m_strafeTimer += Clock::FrameTime();
    m_underWay = m_strafeTimer < m_strafeDuration;

    const LightweightTransform place = m_underWay ? LightweightTransform::Lerp(from, to, Ease()) : to;
    m_lastStrafePosition = place.Location();
    return place;
}
