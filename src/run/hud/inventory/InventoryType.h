#pragma once
#include "core/Engine.h"

// Counters in the run's top bar, in the order of PermanentInventoryController::m_inventoryItems.
ENUMERATION(InventoryType, None = -1, EventTokens, Korvex, GoldRings, Gems, DailyCollectibles, SpotlitCharacterCards)
