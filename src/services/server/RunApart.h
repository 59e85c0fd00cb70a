#pragma once
#include "core/routines/QVCoroutine.h"

// Runs `work` separately from the calling routine, and waits until it has ended. If the caller is stopped, the work
// continues. If the work fails, the caller continues.
inline Routine RunApart(Routine work) {
    const Ref<Running> running = QVCoroutine::Start(std::move(work));
    co_await Until([&] { return !running; });
}
