#pragma once
#include "core/Engine.h"

// Tells the player of a newer version of the game.
// Stand-in: it never does.
class AppUpdateNotificationHandler {
public:
    static Routine DisplayUpdateDialogIfRequired() { co_return; }
};
