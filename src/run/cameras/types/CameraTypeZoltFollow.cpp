#include "run/cameras/types/CameraTypeZoltFollow.h"
#include "core/maths/Utils.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/PositionShake.h"
#include "run/cameras/CameraProperties.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/powerups/monitors/VriskMonitor.h"

REGISTER_TYPE(CameraTypeZoltFollow);

void CameraTypeZoltFollow::OnCreate() {
    CameraTypeLaneFollow::OnCreate();
    m_duckObstaclesScratch.reserve(16);
    const Ref<Object> shaken = GetObject().FirstChild();
    if (!shaken) return;
    // Detach the shaking object. Without a parent, its position is only the shake, which UpdatePose() adds to the
    // camera's position.
    shaken->SetParent({});
    shaken->SetPosition({});
    m_shake = shaken->FindOrAdd<PositionShake>();
}

void CameraTypeZoltFollow::OnStart() { m_normalFOV = GetObject().Get<CameraProperties>().FOV(); }

void CameraTypeZoltFollow::Event_StartGameState(AppMode mode) {
    if (m_shake && mode == AppMode::Menu) m_shake->Stop();
    if (m_shake && mode == AppMode::Game) m_shake->Resume();
    if (m_shake && mode == AppMode::PauseMenu) m_shake->Pause();
    CameraTypeLaneFollow::Event_StartGameState(mode);
}

void CameraTypeZoltFollow::ResetCamera() {
    CameraTypeLaneFollow::ResetCamera();
    m_backDistanceVelocity = m_vriskAmount = 0;
    m_localPosVelocity = {};
    m_noSmoothingNextFrame = true;
    if (!m_mainCamera) return;
    SetPose(m_mainCamera->GetObject().Position(), m_mainCamera->GetObject().Rotation(), 5);
    CameraProperties& lens = GetObject().Get<CameraProperties>();
    if (lens.NearPlane() == 0) lens.SetNearPlane(m_mainCamera->NearPlane());
}

void CameraTypeZoltFollow::OnZoltMovement(const MovementInfo& info) {
    CameraTypeLaneFollow::OnZoltMovement(info);
    if (m_tracker && info.delta >= 0) m_duckDesiredProportion = CalculateDesiredDuckProp(info.lane);
}

// Returns how far the camera must duck while the runner rolls towards a barrier: from 0 (barrier far ahead) to 1 (at
// the barrier).
float CameraTypeZoltFollow::CalculateDesiredDuckProp(Track::Lane lane) {
    const ZoltSplineTracker& runner = *Zolt::Tracker();
    if (!runner.IsRolling()) return 0;
    const float scanned = runner.Speed() * m_duckMaxTransitionDuration;
    const float from = runner.TrackPosition() - m_duckBackwardsScanDistance;
    runner.GetTrack()->Info().DistanceEntitiesInRange(from, from + scanned, TrackEntity::RollUnderEntity, lane,
                                                      m_duckObstaclesScratch);
    // Distance to the nearest barrier ahead. If there is none, a negative distance to the last barrier passed.
    float nearest = -infinity;
    for (const auto& [distance, entity] : m_duckObstaclesScratch) {
        const float ahead = distance - runner.TrackPosition();
        if (entity->IsValid() && (nearest < 0 ? ahead > nearest : ahead > 0 && ahead < nearest)) nearest = ahead;
    }
    m_duckObstaclesScratch.clear();
    return nearest == -infinity ? 0 : 1 - InverseLerp(0, scanned, nearest);
}

void CameraTypeZoltFollow::OnLateUpdate() {
    if (!IsFollowing()) return;
    UpdateVrisk();
    UpdateTracker();
    UpdateDuck();
    m_currentCurvature = CalculateCurvature();
    UpdateBackDistance();
    UpdatePose();
}

void CameraTypeZoltFollow::UpdateVrisk() {
    const ZoltSplineTracker& runner = *Zolt::Tracker();
    const bool boosting =
        (VriskMonitor::IsVrisking() && !VriskMonitor::IsVriskNearlyFinished()) || HeadstartMonitor::IsHeadstarting();
    const bool framed = boosting && !runner.HasJumpCurve() && !runner.IsSpringJumping();
    const float timeBefore = std::exchange(m_vriskTime, framed ? m_vriskTime + Clock::FrameTime() : 0);
    m_vriskAmount =
        runner.IsSpringJumping() ? 0 : MoveTowards(m_vriskAmount, framed, Clock::FrameTime() * m_vriskTransitionSpeed);

    CameraProperties& lens = GetObject().Get<CameraProperties>();
    lens.SetFOV(m_vriskTime > 0 ? m_normalFOV + m_vriskingFOV.Evaluate(m_vriskTime)
                                : Lerp(lens.FOV(), m_normalFOV, 1 - m_vriskAmount));
    if (m_shake && timeBefore < m_vriskingShakeDelay && m_vriskTime >= m_vriskingShakeDelay)
        m_shake->Start(m_vriskingShakeTime, m_vriskingShakeAmount);
}

void CameraTypeZoltFollow::UpdateTracker() {
    if (!IsTrackerUsable()) {
        TakeTracker();
        m_currentSplineLead = 0;
    }
    if (!IsTrackerUsable() || m_currentSplineLead >= m_lookForwardDistance) return;
    m_tracker->Restart();
    m_tracker->UpdatePositionByDelta(m_lookForwardDistance - m_currentSplineLead);
    m_currentSplineLead += m_tracker->PreviousDelta();
}

void CameraTypeZoltFollow::UpdateDuck() {
    m_duckProportion =
        std::max(m_duckDesiredProportion, m_duckProportion - Clock::FrameTime() / m_duckMaxTransitionDuration);
}

float CameraTypeZoltFollow::CalculateCurvature() const {
    if (!m_tracker || !m_tracker->Tracking()) return 0;
    const Object& runner = *Zolt::Transform();
    const Vector3 ahead =
        ProjectOnPlane(m_tracker->CurrentSplineTransform().Location() - runner.Position(), Direction::up);
    const float angle = Angle(ahead, ProjectOnPlane(runner.Forward(), Direction::up));
    return (Dot(ahead, runner.Right()) > 0 ? angle : -angle) / m_lookForwardDistance;
}

void CameraTypeZoltFollow::UpdateBackDistance() {
    const float curvature = std::abs(m_currentCurvature);
    m_backDistance = Utils::SmoothDamp(m_backDistance, m_backDistanceOverCurvature.Evaluate(curvature),
                                       m_backDistanceVelocity, m_backDistanceSmoothing);
    m_vriskingBackDistance =
        Utils::SmoothDamp(m_vriskingBackDistance, m_vriskingBackDistanceOverCurvature.Evaluate(curvature),
                          m_vriskingBackDistanceVelocity, m_vriskingBackDistanceSmoothing);
}

void CameraTypeZoltFollow::UpdatePose() {
    const Vector3 lookAt = CalculateLookAt();
    const LightweightTransform frame = RunnerFrame();
    m_idealLateralOffset = CalculateLaneLateralOffset(m_currentLane);
    UpdateLateralOffset();
    Vector3 position = CalculateIdealPos(frame, m_lateralOffset);
    if (!std::exchange(m_noSmoothingNextFrame, false))
        position =
            SmoothDamp(GetObject().Position(), position, m_localPosVelocity, m_positionSmoothing, Clock::FrameTime());
    const Vector3 present = CachedRotation() * Direction::forward;
    const Vector3 wanted = lookAt == position ? present : Normalised(lookAt - position);
    LookAlong(position, SmoothDamp(present, wanted, m_smoothVelocity, m_lookAtSmooth, Clock::FrameTime()), frame);

    if (m_shake && m_vriskTime > 0 && AppModes::GetMode() != AppMode::PauseMenu)
        GetObject().SetPosition(position + CachedRotation() * m_shake->GetObject().Position());
}

Vector3 CameraTypeZoltFollow::CalculateLookAt() const {
    const Object& runner = Zolt::Tracker()->GetObject();
    return IsTrackerUsable() ? PointAhead(m_lookatJumpProportion)
                             : runner.Position() + runner.Forward() * m_lookForwardDistance;
}

Vector3 CameraTypeZoltFollow::CalculateIdealPos(const LightweightTransform& frame, float lateralOffset) const {
    const float height =
        Lerp(Lerp(m_upDistance, m_upDuckDistance, m_duckProportion), m_vriskingUpDistance, m_vriskAmount);
    const float back = Lerp(m_backDistance, m_vriskingBackDistance, m_vriskAmount);
    return frame.Location() + frame.Orientation() * Vector3(lateralOffset, height, -back);
}

// In a corner, moves the camera towards the outside. It moves furthest when the runner is on the inner lane.
float CameraTypeZoltFollow::CalculateLaneLateralOffset(Track::Lane lane) const {
    const float turn = m_currentCurvature > 0 ? 1 : -1;
    const float laneWeight = 1 + 0.5f * turn * (int(lane) - int(Track::Lane::Middle));
    const float outOfCorner = m_lateralOffsetOutOfCornerByCurvature.Evaluate(std::abs(m_currentCurvature));
    return CameraTypeLaneFollow::CalculateLaneLateralOffset(lane) - turn * outOfCorner * laneWeight;
}
