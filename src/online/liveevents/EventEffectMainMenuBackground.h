#pragma once

#include <string>

#include "core/Engine.h"

// Gives the main menu another background while its live event is on.
// Stand-in: what the menu reads of it, without the event that it belongs to.
struct EventEffectMainMenuBackground : Tracked {
    ENUMERATION(Action, Updated)

    const std::string& EventUniqueId() const { return eventUniqueId; }
    Ref<Object> MainMenuPrefab() const { return mainMenuPrefab; }
    void SetInUse(bool used) { inUse = used; }

    std::string eventUniqueId;
    Ref<Object> mainMenuPrefab;
    bool inUse = false;
};
