#pragma once
#include "run/lanes/SplineTracker.h"

class Track;

// Lets something hop along the track under gravity. A value that belongs to the thing that hops.
class SplineBouncer {
public:
    // Gravity pulls down, whatever its sign.
    SplineBouncer(Track& track, float initialForce, float gravity, float bounceRestitution);
    SplineBouncer(Track& track, const SplineTracker& tracker, float speed, float initialForce, float gravity,
                  float bounceRestitution);
    SplineBouncer(Track& track, Ref<Spline> target, float position, float speed, float initialForce, float gravity,
                  float bounceRestitution);

    // Both by this frame's time.
    void Update();
    void UpdateBounce();

    LightweightTransform CurrentTransform() const;
    float Speed() const { return m_tracker.TrackSpeed(); }
    void SetSpeed(float speed) { m_tracker.SetTrackSpeed(speed); }
    float ObjectHeight() const { return m_objectHeight; } // above the spline, where it bounces
    void SetObjectHeight(float height) { m_objectHeight = height; }
    int BounceCount() const { return m_bounceCount; }
    Listeners<SplineBouncer&>& OnBounce() { return m_onBounce; }

private:
    SplineTracker m_tracker;
    float m_yPosition = 0, m_yVelocity, m_gravity, m_bounceRestitution;
    float m_objectHeight = 0;
    int m_bounceCount = 0;
    Listeners<SplineBouncer&> m_onBounce;
};
