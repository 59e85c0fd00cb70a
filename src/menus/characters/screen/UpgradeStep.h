#pragma once
#include "core/Engine.h"
#include "progress/store/StoreQuote.h"
#include "services/tuning/CharacterSections.h"

struct StoreEntry;

// Where one power-up of one character stands, and what the step from there costs and gives. A value of one moment: it
// keeps nothing of the tuning, which may be replaced under an open page.
struct UpgradeStep {
    static UpgradeStep Of(std::string_view characterID, PowerUpType type);

    static std::string SecondsText(float seconds); // "6s"

    bool IsMaxedOut() const { return level >= maxLevel; }
    bool HasEnoughCardsToPurchase() const { return cardsOwned >= record.costCharacterCards; }
    // False if the store takes no request now. Its end may come inside the call.
    bool RequestPurchase() const;
    // Lets the rewards of the step, which the player has got already, fly from these places to their counters.
    void AnimateRewards(const Vector3& xpFrom, const Vector3& starRingsFrom, const Vector3& gemsFrom) const;

    std::string characterID;
    PowerUpType type = PowerUpType::None;
    bool characterUnlocked = false;
    bool excels = false; // the character is best at this power-up
    int level = 0, maxLevel = 0, cardsOwned = 0;
    GameData_PowerUpLevel record;
    float nextDurationSeconds = 0;

    const StoreEntry* storeEntry = nullptr;
    std::optional<StoreQuote> quote;
    bool available = false; // the player can pay for it now
    bool rewarded = false;  // a video would
};
