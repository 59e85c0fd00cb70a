#pragma once
#include "common/AppModes.h"
#include "run/cameras/CameraType.h"
#include "run/lanes/SplineTracker.h"
#include "run/player/MovementInfo.h"
#include "run/track/generation/TrackGenerator.h"

namespace engine {
class Camera;
}

// What the camera types behind the runner share: a tracker that runs a little ahead of him on his lane, a sideways
// offset that carries the view softly from lane to lane, and a roll with the banking of the track.
class CameraTypeLaneFollow : public CameraType {
protected:
    void OnCreate() override;
    // From the first start of a mode on, while there is a runner.
    bool IsFollowing() const;
    virtual void ResetCamera() { m_tracker.reset(); }
    virtual void Event_StartGameState(AppMode mode);
    virtual void OnZoltMovement(const MovementInfo& info);

    // Where it would stand without smoothing.
    virtual Vector3 CalculateIdealPos(const LightweightTransform& frame, float lateralOffset) const = 0;
    virtual float CalculateLaneLateralOffset(Track::Lane lane) const; // towards the middle

    bool IsTrackerUsable() const { return m_tracker && m_tracker->Target(); }
    // Takes a new tracker from the runner, if he has one.
    void TakeTracker();
    void UpdateLateralOffset();
    LightweightTransform RunnerFrame() const;
    Vector3 PointAhead(float jumpProportion) const; // needs a usable tracker
    void LookAlong(Vector3 position, Vector3 direction, const LightweightTransform& frame);

    float m_upDistance = 3, m_backDistance = 3;
    float m_lookForwardDistance = 2;
    float m_targetLateralOffset = 0.3f, m_lateralOffsetSmoothing = 0.25f;
    float m_tiltExaggeration = 0.1f;   // the share of the banking by which it rolls
    float m_maximumSafeJumpHeight = 3; // it rises only with higher jumps

    Ref<Camera> m_mainCamera;
    std::optional<SplineTracker> m_tracker;
    Track::Lane m_currentLane = Track::Lane::Middle;
    float m_lateralOffset = 0, m_lateralVelocity = 0;

private:
    void Event_ResetGameState(AppMode mode);
    void Event_RequestNewTrackMidGame(const TrackGenerator::MidGameNewTrackRequest&) { ResetCamera(); }
    void OnZoltStrafe(const SplineTracker& newSpline);
    LightweightTransform Raised(LightweightTransform frame) const;

    DESCRIBE(CameraTypeLaneFollow, CameraType, m_upDistance, m_backDistance, m_lookForwardDistance,
             m_targetLateralOffset, m_lateralOffsetSmoothing, m_tiltExaggeration, m_maximumSafeJumpHeight)
};
