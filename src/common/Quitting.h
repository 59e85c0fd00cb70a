#pragma once
#include "core/Engine.h"

// Ends the program, and notifies listeners before that.
class Quitting {
public:
    static void QuitApplication() { World::RequestQuit(); }
    static bool IsQuitting() { return World::IsQuitting(); }

    // The callback is called before anything is destroyed, while all systems still work.
    static void RegisterForApplicationQuit(Callback<void()> callback) { World::OnQuitting().Add(callback); }
    static void UnregisterForApplicationQuit(Callback<void()> callback) { World::OnQuitting().Remove(callback); }
};
