#pragma once
#include "core/Engine.h"

// Keeps the live events, and finds their effects.
// Stand-in: no live event is ever on, so none has an effect.
class EventManager {
public:
    // The first that is active and not completed, of all events.
    template <class Effect> static Effect* GetEffectOfType() { return nullptr; }
};
