#include "run/hud/gestures/HudContent_DanceGestures.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/MotionSpringGesturesState.h"

REGISTER_TYPE(HudContent_DanceGestures);

void HudContent_DanceGestures::OnEnable() {
    HidePrompt();
    EventDispatch::RegisterInterest("MotionSpringGestureWindowStarted", this,
                                    &HudContent_DanceGestures::Event_MotionSpringGestureWindowStarted);
}

void HudContent_DanceGestures::OnDisable() { EventDispatch::UnregisterAllInterest(this); }

void HudContent_DanceGestures::OnUpdate() {
    const auto dance = Zolt::Tracker()->CurrentState().As<MotionSpringGesturesState>();
    if (dance && dance->IsInGestureWindow()) m_timeLeft->SetFill(dance->WindowShareLeft());
    else HidePrompt();
}

void HudContent_DanceGestures::Event_MotionSpringGestureWindowStarted(CartesianDir direction) {
    m_gestureController->SetDirection(direction);
    m_gestureController->GetObject().SetActive(true);
    m_timeLeft->SetFill(1);
    Audio::PlayClip(m_gestureAudio, false);
}
