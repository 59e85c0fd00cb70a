#pragma once
#include "run/lanes/SplineTracker.h"

class Track;

// Calculates the path of an object that bounces along the track under gravity. Owned by that object.
class SplineBouncer {
public:
    // Gravity always pulls down: the sign of `gravity` is ignored.
    SplineBouncer(Track& track, float initialForce, float gravity, float bounceRestitution);
    SplineBouncer(Track& track, const SplineTracker& tracker, float speed, float initialForce, float gravity,
                  float bounceRestitution);
    SplineBouncer(Track& track, Ref<Spline> target, float position, float speed, float initialForce, float gravity,
                  float bounceRestitution);

    // Moves the object for one frame, along the track and up or down.
    void Update();
    // Moves the object for one frame, but only up or down.
    void UpdateBounce();

    LightweightTransform CurrentTransform() const;
    float Speed() const { return m_tracker.TrackSpeed(); }
    void SetSpeed(float speed) { m_tracker.SetTrackSpeed(speed); }
    // The height above the track at which a falling object bounces. Not the size of the object.
    float ObjectHeight() const { return m_objectHeight; }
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
