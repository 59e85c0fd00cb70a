#include "menus/pause/MenuCountDownPanel.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "common/time/IndependantTimeDelta.h"
#include "engine/animation/Animator.h"
#include "shell/stacks/BackButtonHandler.h"

REGISTER_TYPE(MenuCountDownPanel);

void MenuCountDownPanel::AfterShow(const std::any&) {
    EventDispatch::RegisterInterest("OnCountDownReset", this, &MenuCountDownPanel::Restart);
    Restart();
}

void MenuCountDownPanel::BeforeHide() {
    EventDispatch::UnregisterAllInterest(this);
    StopRoutine(m_countDown);
}

void MenuCountDownPanel::OnFocus(bool gained) {
    m_hasFocus = gained;
    m_Animator->SetSpeed(gained ? 1 : 0);
}

bool MenuCountDownPanel::OnBackButton() {
    AppModes::RequestMode(AppMode::PauseMenu);
    return BackButtonHandler::BackButtonProcessed;
}

void MenuCountDownPanel::Restart() {
    StopRoutine(m_countDown);
    m_Animator->SetTrigger("reset");
    m_countDown = StartRoutine(CountDown());
}

Routine MenuCountDownPanel::CountDown() {
    for (float time = 0; time < MAX_COUNT; time += m_hasFocus ? IndependantTimeDelta::Delta() : 0) co_await NextFrame();
    // Clear the reference to this routine, because BeforeHide() would otherwise stop it before the run has resumed.
    m_countDown = nullptr;
    AppModes::RequestMode(AppMode::Game);
    EventDispatch::GenerateEvent("OnGameResume");
    m_onResume();
}
