#pragma once
#include "run/lanes/Spline.h"

// Moves along one spline at a given speed. To continue on the next spline of the track:
//   tracker.OnStop().Add(Bind<&Track::OnSplineStop>(&track));
class SplineTracker {
public:
    ENUMERATION(Type, OneShot, Loop, PingPong)

    // The functions that a tracker calls when it stops at the end of its spline. A copy of the tracker calls the same
    // functions.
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
    // Like CopyFrom, leaves out some settings. Use Clone() to copy these settings too.
    SplineTracker(const SplineTracker& other) { CopyFrom(other); }
    SplineTracker& operator=(const SplineTracker& other) { return *this = SplineTracker(other); }
    SplineTracker(SplineTracker&&) = default;
    SplineTracker& operator=(SplineTracker&&) = default;
    // Copies the target, the motion and the listeners, but not special settings such as RunBackwards and IsVIP.
    void CopyFrom(const SplineTracker& other);
    // Copies everything except IsVIP.
    SplineTracker Clone() const;

    void Start(float speed, float position = 0, Direction_1D direction = Direction_1D::Forwards);
    void Start(Vector3 nearTo, Ref<Spline> target, float speed, Direction_1D direction = Direction_1D::Forwards);
    void ResetTrackingState(float position, Direction_1D direction);
    void Stop() { m_tracking = false; }
    void Restart() { m_tracking = true; }
    void Reverse() { m_inReverse = !m_inReverse; }

    // Moves along the spline by `delta` and returns true. If CanUpdate() is false, doesn't move and returns false.
    bool UpdatePositionByDelta(float delta);
    // Moves ahead, or back if the distance is negative. If the spline ends, the move continues on the next one.
    void Shift(float distance);
    // Moves by speed × frame time and returns that distance. If CanUpdate() is false, returns 0 and doesn't move.
    float UpdatePosition();
    float CalculatePositionAfterForwardMovement(float delta) const;
    // Returns the tracker's position and rotation on its spline. Call this only if Target() isn't null.
    LightweightTransform CalculateTargetTransform();
    void ForceUpdateTransform() { m_currentSplineTransform = CalculateTargetTransform(); }

    // Moves the tracker along its spline for one frame. `current` is the transform of the object that follows the
    // tracker. Returns the object's new transform.
    LightweightTransform Update(const LightweightTransform& current);
    LightweightTransform SnapToTargetPosition(const LightweightTransform& current);
    LightweightTransform SmoothTowardsTargetPosition(LightweightTransform current, float maxPositionBlend,
                                                     float maxRotation, bool snapRotation);
    void RequestTeleport() { m_teleport = true; } // the next Update jumps to the tracker's position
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
    // If true, an object that moves back along the spline still faces ahead.
    bool RunBackwards() const { return m_runBackwards; }
    void SetRunBackwards(bool runBackwards) { m_runBackwards = runBackwards; }
    // True for the runner's tracker. Only this tracker calls the OnTrackStart and OnTrackEnd listeners of splines.
    bool IsVIP() const { return m_isVIP; }
    void SetIsVIP(bool isVIP) { m_isVIP = isVIP; }
    // The distance covered by the most recent move. Negative if the tracker moved back along the spline.
    float PreviousDelta() const { return m_previousDelta; }
    void SetPreviousDelta(float delta) { m_previousDelta = delta; }
    // The functions that a tracker of the type OneShot calls at the end of its spline. They can put the tracker on the
    // next spline.
    StopListeners& OnStop() { return m_onStop; }

private:
    // Moves the tracker by `distance`, and handles the end of the spline according to TrackerType(). If the tracker
    // stops there, returns the rest of the distance.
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
    LightweightTransform m_lastTransformResponse; // position and rotation that were last read from the spline
};
