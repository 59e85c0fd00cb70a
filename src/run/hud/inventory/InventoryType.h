#pragma once
#include "core/Engine.h"

// The counters of the run's top bar, in their order.
ENUMERATION(InventoryType, None = -1, EventTokens, Korvex, GoldRings, Gems, DailyCollectibles, SpotlitCharacterCards)
