#pragma once
#include "core/systems/MonoSingleton.h"

namespace Quovell {

// Calls functions after a delay, at an interval, or when a condition is true. Capture objects in these functions as
// Refs, because the objects may be destroyed before the call.
class CoroutineUtils : public MonoSingleton<CoroutineUtils> {
public:
    using Action = std::function<void()>;
    using Condition = std::function<bool()>;

    static Ref<Running> RunCoroutine(Routine routine);
    static void StopUtilCoroutine(Ref<Running>& handle); // also sets the handle to null

    // Calls `action` once, at the end of the frame.
    static void OnFrameEnd(Action action);
    static void OnNextFrame(Action action);
    using MonoSingleton::OnFixedUpdate; // the hook of Component
    static void OnFixedUpdate(Action action);
    static void WaitNumberOfFrames(Action action, int numberOfFramesToWait);
    static Ref<Running> WaitForUI(Action action);
    static Ref<Running> Delay(Action action, float seconds);
    static Ref<Running> Delay(Action action, Wait wait);
    // Calls `action` once, as soon as `predicate` returns true.
    static Ref<Running> OnPredicateActive(Action action, Condition predicate);

    // Calls `action` at once, and then in every frame.
    static Ref<Running> Update(Action action);
    // Like Update, as long as `predicate` returns true.
    static Ref<Running> Predicate(Action action, Condition predicate);
    // Calls `action` at once, and then every `interval` seconds.
    static Ref<Running> Interval(Action action, float interval);
    // Like Interval, as long as `predicate` returns true.
    static Ref<Running> PredicateInterval(Action action, Condition predicate, float interval);
    // Waits until `predicateToStart` returns false (not true, as its name suggests), and then for one interval. After
    // that, works like PredicateInterval.
    static Ref<Running> PredicateActiveInterval(Condition predicateToStart, Action action, Condition predicate,
                                                float interval);

    // The functions that return a Routine are for use with co_await. They also work if there is no CoroutineUtils in
    // the scene.
    static Routine WaitNumberOfFramesCoroutine(Action action, int numberOfFramesToWait);
    static Routine WaitForRealSeconds(float time);
    // WaitForSeconds and WaitForSecondsUnscaled end about one frame early, because they count the frame in which they
    // start as a full frame.
    static Routine WaitForSeconds(float time);
    static Routine WaitForSecondsUnscaled(float time);

    DESCRIBE(CoroutineUtils, MonoSingleton<CoroutineUtils>)
};

}
