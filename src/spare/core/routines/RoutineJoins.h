#pragma once
#include "core/Engine.h"

// Helpers that run several routines at the same time, or get the result of a routine.
namespace VessaEngineExtensions {

namespace CoroutineUtils {

// Starts all routines on the component `owner`. Returns another routine, which ends when all of these have ended,
// failed or been stopped.
Ref<Running> JoinCoroutines(Component& owner, std::vector<Routine> routines);
template <std::same_as<Routine>... Routines> Ref<Running> JoinCoroutines(Component& owner, Routines... routines) {
    std::vector<Routine> list;
    (list.push_back(std::move(routines)), ...);
    return JoinCoroutines(owner, std::move(list));
}
// Does the same as JoinCoroutines, for use with co_await.
Routine CoroutineJoiner(Ref<Component> owner, std::vector<Routine> routines);

// If `isCoroutine` is true, starts the routine on the component `owner`. Otherwise runs the whole routine at once,
// skips all its waits, and returns null.
Ref<Running> LaunchFunction(Component& owner, Routine routine, bool isCoroutine);

}

// A started routine that returns a T. First `co_await` the member `coroutine`, then call Result().
template <class T> struct Coroutine {
    // Returns a default value until the routine has returned its result.
    T Result() const { return result && *result ? **result : T(); }

    Ref<Running> coroutine;
    std::shared_ptr<std::optional<T>> result;
};

namespace MonoBehaviourExt {

template <class T> Coroutine<T> StartCoroutine(Component& target, RoutineOf<T> routine) {
    RunningFor<T> started = StartForResult(target, std::move(routine));
    return {started.running, std::move(started.result)};
}

}

}
