#include "run/cameras/CameraTypeMain.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "core/maths/Utils.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/assets/Material.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/cameras/CameraProperties.h"
#include "run/cameras/types/CameraTypeAnimation.h"
#include "run/cameras/types/CameraTypeDeath.h"
#include "run/cameras/types/CameraTypeSpline.h"
#include "run/environment/SceneIdentifiers.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(CameraTypeMain);

// A pause stops the runner one frame before the clock. If the camera moved on in that frame, it could lose sight of the
// runner until the pause ends.
static bool IsStandingStill() {
    return Clock::FrameTime() <= 0 || (AppModes::GetMode() == AppMode::PauseMenu && AppModes::IsRacing());
}

CameraTypeMain::Framing CameraTypeMain::Framing::Of(const CameraType& type) {
    const Object& object = type.GetObject();
    return {object.Position(), type.CachedLookAt(), object.Up(), object.Get<CameraProperties>().FOVOnScreen()};
}

CameraTypeMain::Framing CameraTypeMain::Framing::Towards(const Framing& other, float share) const {
    return {Lerp(position, other.position, share), Lerp(lookAt, other.lookAt, share), Lerp(up, other.up, share),
            Lerp(fov, other.fov, share)};
}

Ref<CameraTypeMain> CameraTypeMain::Find() {
    const Ref<Object> holder = Scene::FindByTag("GameCamera");
    return holder ? holder->Find<CameraTypeMain>() : nullptr;
}

void CameraTypeMain::OnCreate() {
    SetCachedLookAt(GetObject().Forward() * 100.0f);
    m_smoothed.up = GetObject().Up();
    m_thisCamera = GetObject().FindBelow<Camera>(Include::Inactive);
    if (!FeatureSupport::IsSupported(SceneIdentifiers::GetFeatureID(SceneIdentifiers::SKYDOME)))
        Shared<RenderSettings>().sky = m_simpleSkybox;
    EventDispatch::RegisterInterest("MainMenuBackgroundVisibilityChanged", this,
                                    &CameraTypeMain::Event_MainMenuBackgroundVisibilityChanged);
}

void CameraTypeMain::Event_MainMenuBackgroundVisibilityChanged(bool visible) { m_gameCamera->SetActive(!visible); }

void CameraTypeMain::SetCamera(Ref<CameraType> cameraToTrack, float transitionDuration) {
    if (!cameraToTrack || cameraToTrack == m_cameraToTrack) return;
    m_previousCameraToTrack = std::exchange(m_cameraToTrack, cameraToTrack);
    if (m_previousCameraToTrack) {
        m_previousCameraOffset = m_smoothed.position - m_previousCameraToTrack->GetObject().Position();
        m_previousLookAtOffset = m_smoothed.lookAt - m_previousCameraToTrack->CachedLookAt();
    }
    cameraToTrack->OnActive();
    m_transitionTimer = 0;
    m_transitionDuration = transitionDuration;

    if (cameraToTrack->EnableSmoothing() && m_previousCameraToTrack) {
        m_velocities.position = m_worldVelocity; // keep the camera's current speed
        return;
    }
    m_worldVelocity = {};
    m_velocities = {};
    m_smoothed = Framing::Of(*cameraToTrack);
}

void CameraTypeMain::OnLateUpdate() {
    if (!m_cameraToTrack) return;
    if (m_cameraToTrack->GetType().IsA(CameraTypeDeath::s_type)) {
        // In each frame, move half of the remaining distance to the death camera, without turning. m_smoothed stays as
        // it was before the death: the blend after a revive begins there.
        return GetObject().SetPosition(Lerp(GetObject().Position(), m_cameraToTrack->GetObject().Position(), 0.5f));
    }

    Framing target = Framing::Of(*m_cameraToTrack);
    target.position += m_oneTimeOffset;
    target.lookAt += std::exchange(m_oneTimeOffset, {});
    if (m_previousCameraToTrack) target = CrossFaded(target);
    Smooth(target);
    UpdateLens(target.fov);

    const Framing shown = m_animationCamera ? WithAnimation() : m_smoothed;
    LookFrom(shown.position, shown.lookAt, shown.up);
    EventDispatch::GenerateEvent("PostCameraUpdate");
}

CameraTypeMain::Framing CameraTypeMain::CrossFaded(const Framing& target) {
    Framing previous = Framing::Of(*m_previousCameraToTrack);
    previous.position += m_previousCameraOffset;
    previous.lookAt += m_previousLookAtOffset;
    m_transitionTimer += Clock::FrameTime();
    if (m_transitionTimer > m_transitionDuration) std::exchange(m_previousCameraToTrack, nullptr)->OnInactive();
    return target.Towards(previous, 1 - InverseLerp(0, m_transitionDuration, m_transitionTimer));
}

void CameraTypeMain::Smooth(const Framing& target) {
    if (!m_cameraToTrack->EnableSmoothing()) {
        m_smoothed = target;
        return;
    }
    if (IsStandingStill()) return;
    const float frameTime = Clock::FrameTime();
    const Vector3 before = m_smoothed.position;
    for (const auto part : {&Framing::position, &Framing::lookAt, &Framing::up})
        m_smoothed.*part =
            SmoothDamp(m_smoothed.*part, target.*part, m_velocities.*part, m_standardSmoothingRate, frameTime);
    m_worldVelocity = (m_smoothed.position - before) / frameTime;
}

void CameraTypeMain::UpdateLens(float fov) {
    constexpr float widestBySpeed = 1.1f;
    if (Zolt::Tracker())
        fov *= Clamp(m_fovSpeedMultiplier * (Zolt::Tracker()->Speed() / Zolt::Handling()->StartSpeed() - 1) + 1, 1,
                     widestBySpeed);
    if (!IsStandingStill())
        m_thisCamera->SetFieldOfView(
            Utils::SmoothDamp(m_thisCamera->FieldOfView(), fov, m_velocities.fov, m_standardSmoothingRate));
    if (const float nearPlane = m_cameraToTrack->GetObject().Get<CameraProperties>().NearPlane(); nearPlane != 0)
        m_thisCamera->SetNearPlane(nearPlane);
}

CameraTypeMain::Framing CameraTypeMain::WithAnimation() const {
    const Object& rig = m_animationCamera->GetObject();
    Framing animated{rig.Position(), m_animationCamera->CachedLookAt(), rig.Up()};
    if (BossBattleSystem::CanAttackBoss())
        animated.position += GetObject().Forward() * Zolt::AnimationControl()->GetCharacterBossCameraOffset();
    return m_smoothed.Towards(animated, m_animationCamera->Weight());
}

LayerMask CameraTypeMain::GetCullingMask() const { return m_thisCamera ? m_thisCamera->CullingMask() : LayerMask(); }

bool CameraTypeMain::IsCameraTransitioning(float epsilon) const {
    if (!m_cameraToTrack) return false;
    const Framing target = Framing::Of(*m_cameraToTrack);
    const Vector4 way(target.lookAt - CachedLookAt(), target.fov - m_thisCamera->FieldOfView());
    return glm::any(glm::greaterThanEqual(glm::abs(way), Vector4(epsilon)));
}

bool CameraTypeMain::IsMenuCameraActive() const {
    const auto isMenu = [](Ref<CameraType> type) { return type && &type->GetType() == &CameraTypeSpline::s_type; };
    return isMenu(m_cameraToTrack) || isMenu(m_previousCameraToTrack);
}
