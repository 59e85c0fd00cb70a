#pragma once
#include "core/routines/QVCoroutine.h"

// Runs work with the server on the shared host, and waits until it has ended in any way. So it goes on when its caller
// is stopped, and its caller goes on when it fails.
inline Routine RunApart(Routine work) {
    const Ref<Running> running = QVCoroutine::Start(std::move(work));
    co_await Until([&] { return !running; });
}
