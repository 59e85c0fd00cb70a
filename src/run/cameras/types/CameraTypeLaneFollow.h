#pragma once
#include "common/AppModes.h"
#include "run/cameras/CameraType.h"
#include "run/lanes/SplineTracker.h"
#include "run/player/MovementInfo.h"
#include "run/track/generation/TrackGenerator.h"

namespace engine {
class Camera;
}

// Base class of the camera types behind the runner. The camera follows lane changes smoothly, and looks at a point
// ahead on the lane.
class CameraTypeLaneFollow : public CameraType {
protected:
    void OnCreate() override;
    // True if m_mainCamera is set and there is a runner.
    bool IsFollowing() const;
    virtual void ResetCamera() { m_tracker.reset(); }
    virtual void Event_StartGameState(AppMode mode);
    virtual void OnZoltMovement(const MovementInfo& info);

    // Returns the position that the camera would have without smoothing.
    virtual Vector3 CalculateIdealPos(const LightweightTransform& frame, float lateralOffset) const = 0;
    // Returns the camera's distance to the right of the lane's centre. Negative: to the left.
    virtual float CalculateLaneLateralOffset(Track::Lane lane) const;

    bool IsTrackerUsable() const { return m_tracker && m_tracker->Target(); }
    // Sets m_tracker to a copy of the runner's SplineTracker (the position on the lane), if the runner has one.
    void TakeTracker();
    void UpdateLateralOffset();
    LightweightTransform RunnerFrame() const;
    Vector3 PointAhead(float jumpProportion) const; // call only if IsTrackerUsable()
    void LookAlong(Vector3 position, Vector3 direction, const LightweightTransform& frame);

    float m_upDistance = 3, m_backDistance = 3;
    float m_lookForwardDistance = 2;
    float m_targetLateralOffset = 0.3f, m_lateralOffsetSmoothing = 0.25f;
    float m_tiltExaggeration = 0.1f;   // fraction of the track's sideways tilt that the camera copies
    float m_maximumSafeJumpHeight = 3; // the camera rises only in jumps higher than this

    Ref<Camera> m_mainCamera;
    std::optional<SplineTracker> m_tracker;
    Track::Lane m_currentLane = Track::Lane::Middle;
    float m_lateralOffset = 0, m_idealLateralOffset = 0, m_lateralVelocity = 0;

private:
    void Event_ResetGameState(AppMode mode);
    void Event_RequestNewTrackMidGame(const TrackGenerator::MidGameNewTrackRequest&) { ResetCamera(); }
    void OnZoltStrafe(const SplineTracker& newSpline);
    LightweightTransform Raised(LightweightTransform frame) const;

    DESCRIBE(CameraTypeLaneFollow, CameraType, m_upDistance, m_backDistance, m_lookForwardDistance,
             m_targetLateralOffset, m_lateralOffsetSmoothing, m_tiltExaggeration, m_maximumSafeJumpHeight)
};
