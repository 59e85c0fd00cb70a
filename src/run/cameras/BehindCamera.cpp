#include "run/cameras/BehindCamera.h"
#include "common/events/EventDispatch.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/cameras/types/CameraTypeJumpAttack.h"
#include "run/cameras/types/CameraTypeSetPiece.h"
#include "run/cameras/types/CameraTypeSpline.h"

REGISTER_TYPE(BehindCamera);

namespace {

constexpr float deathTransitionTime = 0.6f, springTransitionTime = 0.25f;

}

void BehindCamera::OnCreate() {
    if (!s_instance) s_instance = this;
    GameCamera::OnCreate();
}

void BehindCamera::OnStart() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("ResetGameState", &BehindCamera::Event_ResetGameState);
    listen("OnNewGameStarted", &BehindCamera::Event_OnNewGameStarted);
    listen("OnNewGameHudShown", &BehindCamera::Event_OnNewGameHudShown);
    listen("OnZoltDeath", &BehindCamera::Event_OnZoltDeath);
    listen("OnZoltResurrection", &BehindCamera::Event_OnZoltResurrection);
    listen("OnSpringStart", &BehindCamera::Event_OnSpringStart);
    listen("OnZoltAttack", &BehindCamera::Event_OnZoltAttack);
    listen("OnZoltAttackEnd", &BehindCamera::Event_OnZoltAttackEnd);
    listen("BuilderMenuHidden", &BehindCamera::ShowMenu);
}

void BehindCamera::Event_ResetGameState(AppMode mode) {
    if (mode == AppMode::Game) SetActiveCamera(m_preRunCamera, 0);
    if (mode != AppMode::Menu || !m_menuCameraTypeSpline) return;
    m_menuCameraTypeSpline->PrepareForMovement();
    m_menuCameraTypeSpline->SetTransitionTime(0);
    ShowMenu();
}

void BehindCamera::Event_OnZoltDeath(std::string_view) { SetActiveCamera(m_deathCamera, deathTransitionTime); }

void BehindCamera::Event_OnZoltResurrection() { ResetToGameCamera(deathTransitionTime); }

void BehindCamera::Event_OnSpringStart(SpringType) {
    SetActiveCamera(BossBattleSystem::IsEnabled() ? m_springBossCamera : m_springCamera, springTransitionTime);
}

void BehindCamera::Event_OnZoltAttack() {
    if (!m_attackCamera) return;
    m_attacking = true;
    SetActiveCamera(m_attackCamera, m_attackCamera->TransitionInTime());
}

void BehindCamera::Event_OnZoltAttackEnd() {
    m_attacking = false;
    // Return to the game camera, unless a spring jump or a death has already chosen another camera.
    if (m_attackCamera && CurrentCameraType() == m_attackCamera) ResetToGameCamera(m_attackCamera->TransitionOutTime());
}

void BehindCamera::ForceAttackEndCamera() {
    if (m_attacking) Event_OnZoltAttackEnd();
}

void BehindCamera::ShowMenu() { SetActiveCamera(m_menuCameraTypeSpline, 0); }
