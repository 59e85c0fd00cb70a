#pragma once
#include "core/systems/MonoSingleton.h"

namespace Quovell {

// Hosts small standard routines. One stands in the lasting scene; without it the starters throw. An action outlives
// whoever gave it, so it holds objects as Ref.
class CoroutineUtils : public MonoSingleton<CoroutineUtils> {
public:
    using Action = std::function<void()>;
    using Condition = std::function<bool()>;

    static Ref<Running> RunCoroutine(Routine routine);
    static void StopUtilCoroutine(Ref<Running>& handle); // and clears the handle

    // Once.
    static void OnFrameEnd(Action action);
    static void OnNextFrame(Action action);
    static void OnFixedStep(Action action);
    static void WaitNumberOfFrames(Action action, int numberOfFramesToWait);
    static Ref<Running> WaitForUI(Action action);
    static Ref<Running> Delay(Action action, float seconds);
    static Ref<Running> Delay(Action action, Wait wait);
    static Ref<Running> OnPredicateActive(Action action, Condition predicate);

    // At once and then every frame or at an interval: for ever, or while the predicate holds.
    static Ref<Running> Update(Action action);
    static Ref<Running> Predicate(Action action, Condition predicate);
    static Ref<Running> Interval(Action action, float interval);
    static Ref<Running> PredicateInterval(Action action, Condition predicate, float interval);
    // Waits as long as the first predicate HOLDS, then one interval more.
    static Ref<Running> PredicateActiveInterval(Condition predicateToStart, Action action, Condition predicate,
                                                float interval);

    // To await; these need no instance. The last two count the present frame's time too.
    static Routine WaitNumberOfFramesCoroutine(Action action, int numberOfFramesToWait);
    static Routine WaitForRealSeconds(float time);
    static Routine WaitForSeconds(float time);
    static Routine WaitForSecondsUnscaled(float time);

    DESCRIBE(CoroutineUtils, MonoSingleton<CoroutineUtils>)
};

}
