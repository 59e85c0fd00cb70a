#pragma once
#include "app/stacks/MenuEnums.h"
#include "core/Engine.h"

// Hands out the prizes of live events that have ended.
// Stand-in: there are no live events, so it has finished at once.
class EventEffectCompletedEventRewards {
public:
    static void ProvideAllRewards(MenuEnums /*pageToMoveTo*/, Callback<void()> onComplete) { onComplete(); }
};
