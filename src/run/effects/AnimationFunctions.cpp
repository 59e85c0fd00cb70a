#include "run/effects/AnimationFunctions.h"
#include "common/events/EventDispatch.h"
#include "common/time/IndependantTimeDelta.h"
#include "run/cameras/CameraWobble.h"
#include "run/track/pacing/TimeScaler.h"

REGISTER_TYPE(AnimationFunctions);

namespace {

constexpr float musicDelay = 0.25f, gameMusicFade = 0.5f;

// Counts time even while a boss intro freezes the game.
Routine WaitUnfrozen(float seconds) {
    for (float timer = 0; timer < seconds; timer += IndependantTimeDelta::Delta() * TimeScaler::Scale())
        co_await NextFrame();
}

}

void AnimationFunctions::GenerateEvent(std::string_view eventName) { EventDispatch::GenerateEvent(eventName); }

void AnimationFunctions::WobbleCamera(float intensity) { CameraWobble::WobbleCamera(intensity); }

void AnimationFunctions::FreezeGameIntro(float duration) {
    StartRoutine(DoFreezeGameAndTriggerHUD(duration, "OnBossBattleIntroStart", "OnBossBattleIntroEnd"));
    StartRoutine(TriggerEventWait(musicDelay, "BossMusicStart"));
}

void AnimationFunctions::FreezeGameOutro(float duration) {
    StartRoutine(DoFreezeGameAndTriggerHUD(duration, "OnBossBattleOutroStart", "OnBossBattleOutroEnd"));
    StartRoutine(TriggerEventWait(musicDelay, "GameMusicStart", gameMusicFade));
}

Routine AnimationFunctions::DoAlterScale(float scale, float duration) {
    TimeScaler::SetScale(scale);
    const Finally restore([] { TimeScaler::SetScale(1); });
    for (float timer = 0; timer < duration; timer += IndependantTimeDelta::Delta()) co_await NextFrame();
}

Routine AnimationFunctions::DoFreezeGameAndTriggerHUD(float duration, EventName startEvent, EventName endEvent) {
    EventDispatch::GenerateEvent(startEvent);
    TimeScaler::SetBossIntroTimeScale(0);
    const Finally thaw([] { TimeScaler::SetBossIntroTimeScale(1); });
    co_await WaitUnfrozen(duration);
    EventDispatch::GenerateEvent(endEvent);
    co_await NextFrame();
}

Routine AnimationFunctions::TriggerEventWait(float waitTime, EventName eventName, std::optional<float> parameter) {
    co_await WaitUnfrozen(waitTime);
    if (parameter) EventDispatch::GenerateEvent(eventName, *parameter);
    else EventDispatch::GenerateEvent(eventName);
}
