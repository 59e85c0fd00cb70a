#include "run/hud/gestures/HudContent_DanceGestures.h"
#include "common/events/EventDispatch.h"
#include "run/hud/gestures/HUDGestureController.h"

REGISTER_TYPE(HudContent_DanceGestures);

void HudContent_DanceGestures::OnEnable() {
    using Self = HudContent_DanceGestures;
    EventDispatch::RegisterInterest("MotionSpringGestureWindowStarted", this, &Self::ShowPrompt);
    EventDispatch::RegisterInterest("OnBossReticuleShow", this, &Self::Event_OnBossReticuleShow);
    EventDispatch::RegisterInterest("OnHUDToggle", this, &Self::Event_OnHUDToggle);
}

void HudContent_DanceGestures::OnDisable() { EventDispatch::UnregisterAllInterest(this); }

void HudContent_DanceGestures::ShowPrompt(CartesianDir direction) {
    // A tap has the direction None, for which there is no prompt.
    if (const auto swipe = ParseEnumeration<HUDGestureController::GestureDirection>(NameOf(direction)))
        m_gestureController->PlayGesture(*swipe);
}

// Shows the prompt until the player has attacked the boss, or it is too late.
Routine HudContent_DanceGestures::AskUntilSwiped(CartesianDir direction) {
    ShowPrompt(direction);
    m_gestureController->Repeat();
    co_await NextFrame(); // the boss raises the event just before it begins to wait for the swipe
    co_await Until([attack = BossAttack::Current()] { return !attack || !attack->IsAskingForGesture(); });
    m_gestureController->FinishGestureAnimation();
}
