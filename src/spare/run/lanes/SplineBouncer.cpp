/*
 * Splits a bounce into two independent motions: a tracker moves a point along the track, and a
 * simple integration moves a height above it. CurrentTransform joins the two. Both public
 * constructors that take a tracker or a spline first run the shortest one, which sets up the
 * vertical motion.
 */
#include "spare/run/lanes/SplineBouncer.h"
#include "run/lanes/Track.h"

// The force acts for one frame: a force of 300 over 1/60 s gives a starting speed of 5.
SplineBouncer::SplineBouncer(Track& track, float initialForce, float gravity, float bounceRestitution)
    : m_yVelocity(Clock::SmoothedFrameTime() * initialForce), m_gravity(-std::abs(gravity)),
      m_bounceRestitution(bounceRestitution) {
    m_tracker.OnStop().Add(Bind<&Track::OnSplineStop>(&track));
}

SplineBouncer::SplineBouncer(Track& track, const SplineTracker& tracker, float speed, float initialForce, float gravity,
                             float bounceRestitution)
    : SplineBouncer(track, initialForce, gravity, bounceRestitution) {
    m_tracker.CopyFrom(tracker);
    SetSpeed(speed);
}

SplineBouncer::SplineBouncer(Track& track, Ref<Spline> target, float position, float speed, float initialForce,
                             float gravity, float bounceRestitution)
    : SplineBouncer(track, initialForce, gravity, bounceRestitution) {
    m_tracker.SetTarget(target);
    m_tracker.Start(speed, position);
}

void SplineBouncer::Update() {
    UpdateBounce();
    m_tracker.UpdatePosition();
}

void SplineBouncer::UpdateBounce() {
    m_yVelocity += m_gravity * Clock::FrameTime();
    m_yPosition += m_yVelocity * Clock::FrameTime();
    // A rising object never bounces, even below the bounce height, where it may well start because
    // m_yPosition begins at 0.
    if (m_yPosition >= m_objectHeight || m_yVelocity >= 0) return;

    // Mirrors the overshoot: with a bounce height of 0.5, a fall to 0.3 becomes 0.7.
    m_yPosition = 2 * m_objectHeight - m_yPosition;
    m_yVelocity *= -m_bounceRestitution;
    ++m_bounceCount;
    // Called last, so that listeners see the new height, speed and count.
    m_onBounce(*this);
}

LightweightTransform SplineBouncer::CurrentTransform() const {
    const LightweightTransform& floor = m_tracker.CurrentSplineTransform();
    // The height follows the track's own up direction, not the world's, so it also fits sloping
    // track.
    return {floor.Location() + floor.Up() * m_yPosition, floor.Orientation()};
}
