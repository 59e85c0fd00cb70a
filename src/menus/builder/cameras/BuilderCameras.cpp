#include "menus/builder/cameras/BuilderCameras.h"
#include "common/events/EventDispatch.h"
#include "menus/builder/BuilderPin.h"
#include "menus/builder/cameras/CameraTypeBuilder.h"
#include "menus/builder/cameras/CameraTypeViewPin.h"
#include "progress/rewards/RewardParticleSystem.h"
#include "run/cameras/BehindCamera.h"

REGISTER_TYPE(BuilderCameras);

void BuilderCameras::OnStart() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnBuilderPinSelected", &BuilderCameras::Event_OnBuilderPinSelected);
    listen("BuilderPinCompleted", &BuilderCameras::Event_BuilderPinCompleted);
    listen("OnBuilderPinDeselected", &BuilderCameras::Event_OnBuilderPinDeselected);
    listen("BuilderMenuShown", &BuilderCameras::ShowBuilder);
    listen("RevealMenuIntroEnd", &BuilderCameras::ShowBuilder);
}

void BuilderCameras::ShowBuilder() { BehindCamera::Instance()->SetActiveCamera(m_cameraTypeBuilder, 0); }

void BuilderCameras::LeavePin() {
    if (BehindCamera::Instance()->CurrentCameraType() == m_cameraTypeViewPin)
        BehindCamera::Instance()->SetActiveCamera(m_cameraTypeBuilder, 0);
}

void BuilderCameras::Event_OnBuilderPinSelected(Ref<BuilderPin>) {
    BehindCamera::Instance()->SetActiveCamera(m_cameraTypeViewPin, 0);
    StopRoutine(m_waitingForParticles);
}

void BuilderCameras::Event_BuilderPinCompleted(Ref<BuilderPin> pin) {
    StopRoutine(m_waitingForParticles);
    // Keep the camera on the new building while its animals emit heart particles. If the building has no animals, move
    // the camera back at once.
    if (pin->ActiveAnimalFriends().empty()) LeavePin();
    else m_waitingForParticles = StartRoutine(WaitForParticlesOnShow());
}

Routine BuilderCameras::WaitForParticlesOnShow() {
    const auto heartsFly = [] { return RewardParticleSystem::AnimatingParticle(RewardParticleType::Hearts); };
    co_await Until(heartsFly);
    co_await Until([&] { return !heartsFly(); });
    LeavePin();
}
