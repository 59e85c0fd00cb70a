#pragma once
#include "online/liveevents/EventEffect.h"

// Gives the main menu another background while its live event is on.
// Stand-in: its template is set by hand.
struct EventEffectMainMenuBackground : EventEffect {
    using Action = EffectActions;

    Ref<Object> MainMenuPrefab() const { return mainMenuPrefab; }
    void SetInUse(bool used) { inUse = used; }

    Ref<Object> mainMenuPrefab;
    bool inUse = false;
};
