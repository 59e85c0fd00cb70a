#pragma once
#include "core/systems/ISystem.h"

// Keeps the character cards that the player collects. A system of the application.
// Stand-in: no card is ever found.
class CharacterCardSystem : public PlainSystem {
public:
    bool ShouldDisplayDailyCapDialog() const { return false; }
    bool HasPurchasedExtraCardsRun() const { return false; }
    bool HasCollectedCardsInRun() const { return false; }
};
