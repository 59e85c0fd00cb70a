/*
 * Builds small coroutines that wait, test a condition or repeat, and runs them on the shared
 * CoroutineUtils object. The helpers that start something wrap their function in a routine and end
 * up in RunCoroutine, which needs the instance. The functions that return a Routine only build it
 * and leave running it to the caller. Functions and conditions are passed by value, because a
 * routine goes on after the helper has returned.
 */
#include "core/routines/CoroutineUtils.h"
#include "core/routines/MonoBehaviourExtensions.h"

namespace Quovell {

REGISTER_TYPE(CoroutineUtils);

namespace {

using Action = CoroutineUtils::Action;
using Condition = CoroutineUtils::Condition;

// Lets Update and Interval share the loop of ActWhile. With this condition the loop doesn't end by
// itself, so keep the handle to stop it.
bool Always() { return true; }

Routine ActWhen(Action action, Condition predicate) {
    // The lambda refers to the coroutine's own parameter, which lives as long as the coroutine
    // waits.
    co_await Until([&] { return predicate(); });
    action();
}

Routine ActWhile(Action action, Condition predicate, Wait interval) {
    // Tests, acts and then waits: if the condition is false at the start, the action is never
    // called.
    for (; predicate(); co_await interval) action();
}

Routine HoldBackThenActWhile(Condition holdsBack, Action action, Condition predicate, Wait interval) {
    // `predicate` is not tested until this wait and the interval after it are over.
    co_await Until([&] { return !holdsBack(); });
    co_await interval;
    co_await ActWhile(std::move(action), std::move(predicate), interval);
}

Routine CountDown(float seconds, Callback<float()> frameTime) {
    // Subtracts before it waits: 1 second with frames of 0.25 is used up in four frames, and the
    // caller goes on in the fifth. Zero or less ends without a wait.
    for (; seconds > 0; co_await NextFrame()) seconds -= frameTime();
}

}

Ref<Running> CoroutineUtils::RunCoroutine(Routine routine) { return Instance()->StartRoutine(std::move(routine)); }

void CoroutineUtils::StopUtilCoroutine(Ref<Running>& handle) {
    // If NotNull() is false, the handle keeps its value.
    if (NotNull()) SafeStopCoroutine(handle);
}

// These three drop the handle that Delay returns, so the caller can't cancel the call.
void CoroutineUtils::OnFrameEnd(Action action) { Delay(std::move(action), EndOfFrame()); }
void CoroutineUtils::OnNextFrame(Action action) { Delay(std::move(action), NextFrame()); }
void CoroutineUtils::OnFixedUpdate(Action action) { Delay(std::move(action), FixedStep()); }

void CoroutineUtils::WaitNumberOfFrames(Action action, int numberOfFramesToWait) {
    RunCoroutine(WaitNumberOfFramesCoroutine(std::move(action), numberOfFramesToWait));
}

Ref<Running> CoroutineUtils::WaitForUI(Action action) {
    return RunCoroutine(MonoBehaviourExtensions::WaitForUI(std::move(action)));
}

Ref<Running> CoroutineUtils::Delay(Action action, float seconds) { return Delay(std::move(action), Seconds(seconds)); }
Ref<Running> CoroutineUtils::Delay(Action action, Wait wait) {
    return RunCoroutine(CallAfter(wait, std::move(action)));
}

Ref<Running> CoroutineUtils::OnPredicateActive(Action action, Condition predicate) {
    return RunCoroutine(ActWhen(std::move(action), std::move(predicate)));
}

Ref<Running> CoroutineUtils::Update(Action action) { return Predicate(std::move(action), &Always); }

Ref<Running> CoroutineUtils::Predicate(Action action, Condition predicate) {
    return RunCoroutine(ActWhile(std::move(action), std::move(predicate), NextFrame()));
}

Ref<Running> CoroutineUtils::Interval(Action action, float interval) {
    return PredicateInterval(std::move(action), &Always, interval);
}

Ref<Running> CoroutineUtils::PredicateInterval(Action action, Condition predicate, float interval) {
    return RunCoroutine(ActWhile(std::move(action), std::move(predicate), Seconds(interval)));
}

Ref<Running> CoroutineUtils::PredicateActiveInterval(Condition predicateToStart, Action action, Condition predicate,
                                                     float interval) {
    return RunCoroutine(
        HoldBackThenActWhile(std::move(predicateToStart), std::move(action), std::move(predicate), Seconds(interval)));
}

Routine CoroutineUtils::WaitNumberOfFramesCoroutine(Action action, int numberOfFramesToWait) {
    // A count of zero or less skips the loop, and the action is called without a wait.
    for (int frame = 0; frame < numberOfFramesToWait; ++frame) co_await NextFrame();
    action();
}

Routine CoroutineUtils::WaitForRealSeconds(float time) {
    // Compares with a fixed end time instead of adding up frame times, so no error builds up over
    // many frames.
    const double end = Clock::RealTime() + time;
    co_await Until([&] { return Clock::RealTime() >= end; });
}

Routine CoroutineUtils::WaitForSeconds(float time) { return CountDown(time, &Clock::FrameTime); }
Routine CoroutineUtils::WaitForSecondsUnscaled(float time) { return CountDown(time, &Clock::UnscaledFrameTime); }

}
