#pragma once
#include "core/Engine.h"

// The end of the program.
class Quitting {
public:
    static void QuitApplication() { World::RequestQuit(); }
    static bool IsQuitting() { return World::IsQuitting(); }

    // They are called first, while all systems still work.
    static void RegisterForApplicationQuit(Callback<void()> callback) { World::OnQuitting().Add(callback); }
    static void UnregisterForApplicationQuit(Callback<void()> callback) { World::OnQuitting().Remove(callback); }
};
