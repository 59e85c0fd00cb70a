#include "run/cameras/CameraScheduler.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/Camera.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/cameras/BehindCamera.h"
#include "run/cameras/FrontCamera.h"
#include "run/cameras/SideCamera.h"

REGISTER_TYPE(CameraScheduler);

void CameraScheduler::OnStart() {
    EventDispatch::RegisterInterest("OnBossBattlePhaseStart", this, &CameraScheduler::Event_OnBossBattlePhaseStart);
    EventDispatch::RegisterInterest("OnBossBattleEnd", this, &CameraScheduler::Event_OnBossBattleEnd);
    EventDispatch::RegisterInterest("ResetGameState", this, &CameraScheduler::Event_ResetGameState);
    EventDispatch::RegisterInterest("OnLoadingScreenTransitionedOut", this,
                                    &CameraScheduler::Event_OnLoadingScreenTransitionedOut);
    s_instance = this;
    StoreGameCameras();
    for (const Ref<GameCamera>& camera : m_cameras) camera->SetEnabled(camera == CurrentGameCamera());
}

void CameraScheduler::StoreGameCameras() {
    const Object& holder = GetObject();
    m_cameras = {holder.FindBelow<BehindCamera>(), holder.FindBelow<SideCamera>(), holder.FindBelow<FrontCamera>()};
}

void CameraScheduler::OnUpdate() { MainCamera()->GetCamera()->SetEnabled(m_cameraEnabled); }

void CameraScheduler::UseAnimationCamera(Ref<CameraTypeAnimation> animationCamera) {
    Instance()->MainCamera()->SetAnimationCamera(animationCamera);
}

void CameraScheduler::SwitchToCamera(GameCameraType type) {
    if (type == m_currentCamera) return;
    SetCameraTypeActive(std::exchange(m_currentCamera, type), false);
    SetCameraTypeActive(type, true);
}

void CameraScheduler::Event_OnBossBattlePhaseStart(int phaseIndex) {
    if (const BossBattleSystem::Phase* phase = BossBattleSystem::GetPhase(phaseIndex))
        SwitchToCamera(phase->cameraType);
    CurrentGameCamera()->SetCurrentTransitionTime(1);
}

void CameraScheduler::Event_ResetGameState(AppMode) {
    m_cameraEnabled = false;
    SwitchToCamera(GameCameraType::Behind);
    CurrentGameCamera()->SetCurrentTransitionTime(0);
}
