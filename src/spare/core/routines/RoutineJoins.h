#pragma once
#include "core/Engine.h"

// The game's own ways to run routines: side by side, at once, or for a result.
namespace VessaEngineExtensions {

namespace CoroutineUtils {

// Starts them all on the owner. The join ends when all have ended, failed or been stopped.
Ref<Running> JoinCoroutines(Component& owner, std::vector<Routine> routines);
template <std::same_as<Routine>... Routines> Ref<Running> JoinCoroutines(Component& owner, Routines... routines) {
    std::vector<Routine> list;
    (list.push_back(std::move(routines)), ...);
    return JoinCoroutines(owner, std::move(list));
}
// The join itself, to await.
Routine CoroutineJoiner(Ref<Component> owner, std::vector<Routine> routines);

// Starts it on the owner, or else runs it to its end inside the call, skipping every wait, and answers with none.
Ref<Running> LaunchFunction(Component& owner, Routine routine, bool isCoroutine);

}

// A started routine with a result: `co_await load.coroutine; Use(load.Result());`
template <class T> struct Coroutine {
    // False, none or zero until the routine has given one.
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
