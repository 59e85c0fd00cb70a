/*
 * Moves a point along a spline and eases a following object towards it. Update() turns the speed
 * into a distance, UpdatePositionByDelta() applies it and handles the spline's end, and the object
 * then approaches the resulting transform within limits. When a OneShot tracker stops, its
 * listeners may start it on another spline, where the same move continues with the distance left
 * over.
 */
#include "run/lanes/SplineTracker.h"
#include "common/time/IndependantTimeDelta.h"

namespace {

// An object that follows a tracker can move this many times as fast as the tracker, to catch up.
constexpr float catchUpFactor = 1.5f;
// How fast an object that follows a tracker can turn, in degrees per second of real time.
constexpr float turnRate = 150;
// In degrees per frame. Keeps the turn limit above 0 when no real time has passed.
constexpr float leastTurn = 0.01f;

}

// Start() takes the speed first, unlike this constructor. The target must already be set, because
// Start() reads its length.
SplineTracker::SplineTracker(Ref<Spline> target, float startPosition, float speed) : m_target(target) {
    Start(speed, startPosition);
}

// SetTarget() clears m_lastPositionCalculated, so the copied context is reset on first use.
// Settings that are left out keep the values they have in this tracker.
void SplineTracker::CopyFrom(const SplineTracker& other) {
    SetTarget(other.m_target);
    m_trackerType = other.m_trackerType;
    m_trackSpeed = other.m_trackSpeed;
    m_tracking = other.m_tracking;
    m_onStop = other.m_onStop;
    m_currentPosition = other.m_currentPosition;
    m_splineLength = other.m_splineLength;
    m_previousDelta = other.m_previousDelta;
    m_inReverse = other.m_inReverse;
    m_currentSplineTransform = other.m_currentSplineTransform;
    m_transformContext = other.m_transformContext;
}

SplineTracker SplineTracker::Clone() const {
    SplineTracker clone(*this);
    clone.m_runBackwards = m_runBackwards;
    clone.m_teleport = m_teleport;
    clone.m_forceSnapRotation = m_forceSnapRotation;
    return clone;
}

void SplineTracker::SetTarget(Ref<Spline> target) {
    m_target = target;
    m_lastPositionCalculated.reset();
}

void SplineTracker::Start(float speed, float position, Direction_1D direction) {
    // In an OnStop() listener, this lets the loop in UpdatePositionByDelta() carry on.
    m_tracking = true;
    m_trackSpeed = speed;
    m_previousDelta = 0;
    m_teleport = false;
    ResetTrackingState(position, direction);
    if (m_target) ForceUpdateTransform();
}

void SplineTracker::Start(Vector3 nearTo, Ref<Spline> target, float speed, Direction_1D direction) {
    SetTarget(target);
    Start(speed, target->EstimateDistanceAlongSpline(nearTo).lineDistance, direction);
}

void SplineTracker::ResetTrackingState(float position, Direction_1D direction) {
    m_currentPosition = position;
    m_splineLength = m_target ? m_target->Length() : 0;
    m_inReverse = direction == Direction_1D::Backwards;
    m_transformContext = {direction};
    m_lastPositionCalculated.reset();
}

LightweightTransform SplineTracker::CalculateTargetTransform() {
    if (m_lastPositionCalculated != m_currentPosition) {
        // The context can only walk ahead, so it starts again after a step back, such as from 7 to
        // 5, or after a change of spline.
        if (!m_lastPositionCalculated || m_currentPosition < *m_lastPositionCalculated) m_transformContext.Reset();
        m_lastTransformResponse = m_target->GetTransform(m_currentPosition, &m_transformContext);
        m_lastPositionCalculated = m_currentPosition;
    }
    const LightweightTransform& along = m_lastTransformResponse;
    // The stored transform is never the turned one, so Reverse() needs no new reading of the
    // spline.
    if (!m_inReverse || m_runBackwards) return along;
    return {along.Location(), LookRotation(-along.Forwards(), along.Up())};
}

bool SplineTracker::UpdatePositionByDelta(float delta) {
    if (!CanUpdate()) return false;
    m_splineLength = m_target->Length();
    const float wanted = m_inReverse ? -delta : delta;
    float remaining = wanted;
    while (remaining != 0 && m_tracking) remaining = BouncePositionOffSplineEnd(remaining);
    ForceUpdateTransform();
    // If 5 units are wanted and the tracker stops for good after 2, `remaining` is 3 and the
    // result is 2. This comes after the loop because Start() sets the value to 0.
    m_previousDelta = wanted - remaining;
    return true;
}

void SplineTracker::Shift(float distance) {
    const bool turns = distance < 0, ranBackwards = std::exchange(m_runBackwards, true);
    // To go back, the tracker is reversed just for this move, so that listeners look for the
    // spline behind it.
    if (turns) Reverse();
    UpdatePositionByDelta(std::abs(distance));
    if (turns) Reverse();
    m_runBackwards = ranBackwards;
}

float SplineTracker::UpdatePosition() {
    const float delta = m_trackSpeed * Clock::FrameTime();
    return UpdatePositionByDelta(delta) ? delta : 0;
}

float SplineTracker::BouncePositionOffSplineEnd(float distance) {
    const float position = m_currentPosition + distance;
    m_currentPosition = BroughtOntoSpline(position);
    if (m_currentPosition == position) return 0;
    if (m_trackerType == Type::PingPong) m_inReverse = position > m_splineLength;
    if (m_trackerType != Type::OneShot) return 0;

    // At 98 on a spline of 100 units, a move of 5 stops at 100 and leaves 3. Landing exactly on
    // 100 doesn't stop the tracker yet.
    const float overshoot = position - m_currentPosition;
    m_tracking = false;
    // Must come before the listeners: Track::OnSplineStop uses this transform to find the spline
    // that joins on here.
    ForceUpdateTransform();
    m_onStop(*this);
    return overshoot;
}

// With a length of 10, PingPong folds 12 to 8 and -3 to 3. Loop wraps 12 to 2 and, in reverse, -3
// to 7. OneShot stops at 10 or, in reverse, at 0.
float SplineTracker::BroughtOntoSpline(float position) const {
    if (m_trackerType == Type::PingPong)
        return position > m_splineLength ? 2 * m_splineLength - position : std::abs(position);
    if (!IsPastEnd(position)) return position;
    if (m_trackerType == Type::Loop) return m_inReverse ? position + m_splineLength : position - m_splineLength;
    return m_inReverse ? 0 : m_splineLength;
}

float SplineTracker::CalculatePositionAfterForwardMovement(float delta) const {
    return BroughtOntoSpline(m_currentPosition + (m_inReverse ? -delta : delta));
}

LightweightTransform SplineTracker::Update(const LightweightTransform& current) {
    // A teleport takes the place of this frame's movement along the spline.
    if (std::exchange(m_teleport, false)) return SnapToTargetPosition(current);
    const float moved = UpdatePosition();
    const float maxRotation = std::max(turnRate * IndependantTimeDelta::Delta(), leastTurn);
    return SmoothTowardsTargetPosition(current, catchUpFactor * moved, maxRotation, m_forceSnapRotation);
}

LightweightTransform SplineTracker::SnapToTargetPosition(const LightweightTransform& current) {
    return m_target ? CalculateTargetTransform() : current;
}

LightweightTransform SplineTracker::SmoothTowardsTargetPosition(LightweightTransform current, float maxPositionBlend,
                                                                float maxRotation, bool snapRotation) {
    if (m_target) current.SmoothTowards(CalculateTargetTransform(), maxPositionBlend, maxRotation, snapRotation);
    return current;
}
