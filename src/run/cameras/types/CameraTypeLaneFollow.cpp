#include "run/cameras/types/CameraTypeLaneFollow.h"
#include "common/events/EventDispatch.h"
#include "core/maths/Utils.h"
#include "engine/graphics/Camera.h"
#include "run/cameras/BehindCamera.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(CameraTypeLaneFollow);

void CameraTypeLaneFollow::OnCreate() {
    EventDispatch::RegisterInterest("StartGameState", this, &CameraTypeLaneFollow::Event_StartGameState);
    EventDispatch::RegisterInterest("ResetGameState", this, &CameraTypeLaneFollow::Event_ResetGameState);
    EventDispatch::RegisterInterest("RequestNewTrackMidGame", this,
                                    &CameraTypeLaneFollow::Event_RequestNewTrackMidGame);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &CameraTypeLaneFollow::ResetCamera);
    EventDispatch::RegisterInterest("OnZoltResurrection", this, &CameraTypeLaneFollow::ResetCamera);
    Zolt::OnMovementCallback().Add(Bind<&CameraTypeLaneFollow::OnZoltMovement>(this));
    Zolt::OnStrafeCallback().Add(Bind<&CameraTypeLaneFollow::OnZoltStrafe>(this));
}

bool CameraTypeLaneFollow::IsFollowing() const { return m_mainCamera && Zolt::Tracker(); }

void CameraTypeLaneFollow::Event_StartGameState(AppMode mode) {
    if (mode == AppMode::PauseMenu) return;
    m_mainCamera = BehindCamera::GetMainCamera()->GetCamera();
    if (mode != AppMode::Game) ResetCamera(); // AppMode::Game also begins after a pause, which must not move the camera
}

void CameraTypeLaneFollow::Event_ResetGameState(AppMode mode) {
    if (mode != AppMode::PauseMenu) ResetCamera();
}

void CameraTypeLaneFollow::OnZoltMovement(const MovementInfo& info) {
    if (m_tracker && info.delta >= 0) m_tracker->UpdatePositionByDelta(info.delta);
}

void CameraTypeLaneFollow::OnZoltStrafe(const SplineTracker& newSpline) {
    if (!m_tracker) return;
    m_tracker = newSpline;
    m_tracker->UpdatePositionByDelta(m_lookForwardDistance);
    if (!IsTrackerUsable()) return;
    // The camera hasn't moved yet in this frame. But if a landing begins the lane change, the runner has. So compare
    // the camera with the runner's previous position.
    SplineTracker previous = newSpline;
    previous.Shift(Zolt::Tracker()->TrackPosition() - Track::CalculateTrackPositionOfTracker(newSpline));
    const LightweightTransform frame = Raised(previous.CurrentSplineTransform());
    m_currentLane = Zolt::Tracker()->GetTrack()->GetLaneOfSpline(m_tracker->Target());
    m_idealLateralOffset = CalculateLaneLateralOffset(m_currentLane);
    // Recalculate the offset for the new lane, so that the camera stays in place.
    m_lateralOffset = Dot(GetObject().Position() - CalculateIdealPos(frame, 0), frame.Right());
}

float CameraTypeLaneFollow::CalculateLaneLateralOffset(Track::Lane lane) const {
    return (int(Track::Lane::Middle) - int(lane)) * m_targetLateralOffset;
}

void CameraTypeLaneFollow::TakeTracker() {
    m_lateralOffset = m_idealLateralOffset = m_lateralVelocity = 0;
    if (!Zolt::Tracker()->IsTrackerAvailable()) return;
    m_tracker = Zolt::Tracker()->CloneTracker();
    m_currentLane = Zolt::Tracker()->GetLane();
}

void CameraTypeLaneFollow::UpdateLateralOffset() {
    if (Clock::FrameTime() > 0)
        m_lateralOffset =
            Utils::SmoothDamp(m_lateralOffset, m_idealLateralOffset, m_lateralVelocity, m_lateralOffsetSmoothing);
}

LightweightTransform CameraTypeLaneFollow::RunnerFrame() const {
    const ZoltSplineTracker& runner = *Zolt::Tracker();
    return runner.IsTrackerAvailable() ? Raised(runner.IdealPosition()) : LightweightTransform(runner.GetObject());
}

LightweightTransform CameraTypeLaneFollow::Raised(LightweightTransform frame) const {
    frame.SetLocation(frame.Location() +
                      Direction::up * std::max(Zolt::Tracker()->JumpHeight() - m_maximumSafeJumpHeight, 0.0f));
    return frame;
}

Vector3 CameraTypeLaneFollow::PointAhead(float jumpProportion) const {
    const LightweightTransform& ahead = m_tracker->CurrentSplineTransform();
    return ahead.Location() + ahead.Right() * m_lateralOffset +
           Direction::up * Zolt::Tracker()->JumpHeight() * jumpProportion;
}

void CameraTypeLaneFollow::LookAlong(Vector3 position, Vector3 direction, const LightweightTransform& frame) {
    const Vector3 levelRight = Normalised(ProjectOnPlane(frame.Right(), Direction::up));
    const float bank =
        Angle(frame.Up(), Cross(frame.Forwards(), levelRight)) * (Dot(levelRight, frame.Up()) > 0 ? -1 : 1);
    SetPose(position,
            LookRotation(direction, frame.Up()) * FromAxisAngle(Direction::forward, bank * m_tiltExaggeration), 5);
}
