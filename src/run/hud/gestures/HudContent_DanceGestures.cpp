#include "run/hud/gestures/HudContent_DanceGestures.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "run/hud/gestures/HUDGestureController.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/springs/MotionSpringGesturesState.h"

REGISTER_TYPE(HudContent_DanceGestures);

namespace {

// Returns the fraction of time left for the current swipe, or nothing if no swipe is asked for.
std::optional<float> WindowShareLeft() {
    const auto dance = Zolt::Tracker()->CurrentState().As<MotionSpringGesturesState>();
    if (dance && dance->IsInGestureWindow()) return dance->WindowShareLeft();
    const Ref<BossAttack> attack = BossAttack::Current();
    if (attack && attack->IsAskingForGesture()) return attack->GetGestureProgress();
    return {};
}

}

void HudContent_DanceGestures::OnEnable() {
    using Self = HudContent_DanceGestures;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("MotionSpringGestureWindowStarted", &Self::ShowPrompt);
    listen("OnBossReticuleShow", &Self::Event_OnBossReticuleShow);
    listen("OnSingleSpringGestureSuccess", &Self::Event_OnSingleSpringGestureSuccess);
    listen("SpringGestureFailure", &Self::Event_SpringGestureFailure);
    listen("SpringGestureSuccess", &Self::Event_SpringGestureSuccess);
    listen("OnHUDToggle", &Self::Event_OnHUDToggle);
    m_rightSwipes = 0;
    HidePrompt();
    m_cheerText->GetObject().SetActive(false);
}

void HudContent_DanceGestures::OnDisable() { EventDispatch::UnregisterAllInterest(this); }

void HudContent_DanceGestures::OnUpdate() {
    if (!m_prompt->Active()) return;
    if (const std::optional<float> share = WindowShareLeft()) m_timeLeft->SetFill(*share);
    else HidePrompt();
}

void HudContent_DanceGestures::ShowPrompt(CartesianDir direction) {
    const auto swipe = ParseEnumeration<HUDGestureController::GestureDirection>(NameOf(direction));
    if (!swipe) return; // a tap needs no swipe prompt
    m_prompt->SetActive(true);
    m_gestureController->PlayGesture(*swipe);
    m_timeLeft->SetFill(1);
}

void HudContent_DanceGestures::HidePrompt() { m_prompt->SetActive(false); }

void HudContent_DanceGestures::Cheer(Strings text, std::string_view clip) {
    m_cheerText->SetText(StringTable::GetString(text));
    m_cheerAnimation->Rewind(clip);
    m_cheerAnimation->Play(clip);
}

// Hides the swipe prompt at once, because the reward is shown in the same place.
void HudContent_DanceGestures::Event_OnSingleSpringGestureSuccess(CartesianDir) {
    HidePrompt();
    Cheer(m_cheers.at(std::min(m_rightSwipes++, m_cheers.size() - 1)), "cheer");
}

// Called when all swipes were correct. Hides the praise for the last swipe, because the style bonus appears in the same
// place.
void HudContent_DanceGestures::Event_SpringGestureSuccess() {
    m_cheerAnimation->StopAll();
    m_cheerText->GetObject().SetActive(false);
}
