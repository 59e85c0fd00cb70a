#include "menus/wheel/MenuRewards.h"
#include "common/events/EventDispatch.h"
#include "engine/animation/ClipPlayer.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(MenuRewards);

void MenuRewards::AfterShow(const std::any&) {
    EventDispatch::RegisterInterest("WheelOfFortuneStarted", this, &MenuRewards::Event_WheelOfFortuneStarted);
    EventDispatch::RegisterInterest("WheelOfFortuneFinished", this, &MenuRewards::Event_WheelOfFortuneFinished);
    m_info->SetActive(true); // m_info may still be hidden, if the page was left during a spin
    m_animation->Play("Menu Rewards Open");
    AppsFlyerAnalyticsCollector::SetAdPosition(AppsFlyerAnalyticsCollector::AdPosition::WheelOfFortune);
    GameAnalyticsCollector::FtueEvent("Wheel opened", "860", "Behaviour");
}

void MenuRewards::AfterHide() { EventDispatch::UnregisterAllInterest(this); }

bool MenuRewards::OnBackButton() {
    if (IsBackButtonAllowed() && !m_animation->IsPlayingAny()) Action_AnimateOut();
    return BackButtonHandler::BackButtonProcessed;
}

void MenuRewards::Action_AnimateOut() { m_animation->Play("Menu Rewards Close"); }

void MenuRewards::Action_RewardProbability() { DialogStack::ShowDialog("s_dialog_probability"); }

void MenuRewards::Event_WheelOfFortuneStarted() {
    m_info->SetActive(false);
    m_animation->Play("Menu Rewards Prize Wheel Enter");
}

void MenuRewards::Event_WheelOfFortuneFinished() {
    m_info->SetActive(true);
    m_animation->Play("Menu Rewards Prize Wheel Exit");
}
