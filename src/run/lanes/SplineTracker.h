#pragma once
#include "run/lanes/Spline.h"

// Moves a distance along one spline at a speed. A value that belongs to whatever runs along the track. To go on over
// the joins of the track: tracker.OnStop().Add(Bind<&Track::OnSplineStop>(&track));
class SplineTracker {
public:
    ENUMERATION(Type, OneShot, Loop, PingPong)

    // Unlike other listeners, these go along with a copy.
    class StopListeners {
    public:
        using Listener = Callback<void(SplineTracker&)>;
        void Add(Listener listener) { m_listeners.push_back(listener); }
        void Remove(Listener listener) { std::erase(m_listeners, listener); }
        bool Empty() const { return m_listeners.empty(); }
        void operator()(SplineTracker& tracker) const {
            for (const Listener& listener : PooledList<Listener>(m_listeners)) listener(tracker);
        }

    private:
        PooledList<Listener> m_listeners;
    };

    SplineTracker() = default;
    SplineTracker(Ref<Spline> target, float startPosition, float speed);
    // A new tracker that has done CopyFrom.
    SplineTracker(const SplineTracker& other) { CopyFrom(other); }
    SplineTracker& operator=(const SplineTracker& other) { return *this = SplineTracker(other); }
    SplineTracker(SplineTracker&&) = default;
    SplineTracker& operator=(SplineTracker&&) = default;
    // Takes place, motion and listeners; not RunBackwards, IsVIP, a teleport or the snapping of the rotation.
    void CopyFrom(const SplineTracker& other);
    // Takes all but IsVIP.
    SplineTracker Clone() const;

    void Start(float speed, float position = 0, Direction_1D direction = Direction_1D::Forwards);
    void Start(Vector3 nearTo, Ref<Spline> target, float speed, Direction_1D direction = Direction_1D::Forwards);
    void ResetTrackingState(float position, Direction_1D direction);
    void Stop() { m_tracking = false; }
    void Restart() { m_tracking = true; }
    void Reverse() { m_inReverse = !m_inReverse; }

    // False, without a change, unless it can update.
    bool UpdatePositionByDelta(float delta);
    // Ahead or, below 0, back; also over the joins of the track.
    void Shift(float distance);
    // By this frame's share of its speed, which is the answer; 0 unless it can update.
    float UpdatePosition();
    float CalculatePositionAfterForwardMovement(float delta) const;
    // These two need a target.
    LightweightTransform CalculateTargetTransform();
    void ForceUpdateTransform() { m_currentSplineTransform = CalculateTargetTransform(); }

    // A follower's step: moves, and answers with where the follower is now, which catches up at a bounded pace.
    LightweightTransform Update(const LightweightTransform& current);
    LightweightTransform SnapToTargetPosition(const LightweightTransform& current);
    LightweightTransform SmoothTowardsTargetPosition(LightweightTransform current, float maxPositionBlend,
                                                     float maxRotation, bool snapRotation);
    void RequestTeleport() { m_teleport = true; } // the next Update snaps instead of moving
    void ForceSnapRotation() { m_forceSnapRotation = true; }
    void DisableForceSnapRotation() { m_forceSnapRotation = false; }

    Ref<Spline> Target() const { return m_target; }
    void SetTarget(Ref<Spline> target);
    float CurrentDistance() const { return m_currentPosition; }
    const LightweightTransform& CurrentSplineTransform() const { return m_currentSplineTransform; }
    bool IsReversed() const { return m_inReverse; }
    bool CanUpdate() const { return m_target && m_tracking; }
    float TrackSpeed() const { return m_trackSpeed; }
    void SetTrackSpeed(float speed) { m_trackSpeed = speed; }
    bool Tracking() const { return m_tracking; }
    void SetTracking(bool tracking) { m_tracking = tracking; }
    Type TrackerType() const { return m_trackerType; }
    void SetTrackerType(Type type) { m_trackerType = type; }
    // While reversed, it keeps facing along the spline.
    bool RunBackwards() const { return m_runBackwards; }
    void SetRunBackwards(bool runBackwards) { m_runBackwards = runBackwards; }
    // Splines hear of its coming and going.
    bool IsVIP() const { return m_isVIP; }
    void SetIsVIP(bool isVIP) { m_isVIP = isVIP; }
    // What the last move really covered; negative while reversed.
    float PreviousDelta() const { return m_previousDelta; }
    void SetPreviousDelta(float delta) { m_previousDelta = delta; }
    // A one-shot tracker has reached an end. If a listener starts it again, the same move goes on.
    StopListeners& OnStop() { return m_onStop; }

private:
    // Answers with what is left of the distance.
    float BouncePositionOffSplineEnd(float distance);
    bool IsPastEnd(float position) const { return m_inReverse ? position < 0 : position > m_splineLength; }
    float BroughtOntoSpline(float position) const;

    Ref<Spline> m_target;
    Type m_trackerType = Type::OneShot;
    float m_trackSpeed = 0;
    bool m_tracking = false, m_runBackwards = false, m_isVIP = false;
    bool m_teleport = false, m_forceSnapRotation = false;
    StopListeners m_onStop;

    float m_currentPosition = 0, m_splineLength = 0, m_previousDelta = 0;
    bool m_inReverse = false;
    LightweightTransform m_currentSplineTransform;

    Spline::TrackerContext m_transformContext;
    std::optional<float> m_lastPositionCalculated;
    LightweightTransform m_lastTransformResponse; // there, facing along the spline
};
