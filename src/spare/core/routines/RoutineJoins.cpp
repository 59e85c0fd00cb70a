/*
 * Joins routines through a shared counter: each runs in a wrapper that counts up at its start and
 * down at its end, while the joiner waits for 0.
 */
#include "spare/core/routines/RoutineJoins.h"

namespace VessaEngineExtensions::CoroutineUtils {

// Runs the routine. `running` counts the routines that have not ended, failed or been stopped yet.
static Routine RefCountRoutine(Routine routine, std::shared_ptr<int> running) {
    ++*running;
    const Finally countDown([&] { --*running; });
    co_await std::move(routine);
}

Routine CoroutineJoiner(Ref<Component> owner, std::vector<Routine> routines) {
    // The wrappers share ownership of the counter, so it stays valid for them even if the joiner
    // is stopped first.
    const auto running = std::make_shared<int>(0);
    for (Routine& routine : routines) owner->StartRoutine(RefCountRoutine(std::move(routine), running));
    co_await Until([&] { return *running == 0; });
}

Ref<Running> JoinCoroutines(Component& owner, std::vector<Routine> routines) {
    return owner.StartRoutine(CoroutineJoiner(owner, std::move(routines)));
}

Ref<Running> LaunchFunction(Component& owner, Routine routine, bool isCoroutine) {
    if (isCoroutine) return owner.StartRoutine(std::move(routine));
    routine.RunToEnd();
    return nullptr;
}

}
