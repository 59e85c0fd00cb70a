#pragma once
#include "core/Engine.h"
#include "services/tuning/CharacterSections.h"

struct StoreEntry;

// The current level of a character's power-up, with the price and gain of the next level. Copies the tuning data, which
// may be replaced while a page is open.
struct UpgradeStep {
    static UpgradeStep Of(std::string_view characterID, PowerUpType type);

    bool IsMaxedOut() const { return level >= maxLevel; }
    bool HasEnoughCardsToPurchase() const { return cardsOwned >= record.costCharacterCards; }
    // Returns false if the store can't take a request now. The purchase may complete inside this call.
    bool RequestPurchase() const;
    // Animates the rewards of this upgrade from the given positions to their counters. The player already has the
    // rewards.
    void AnimateRewards(const Vector3& xpFrom, const Vector3& starRingsFrom, const Vector3& gemsFrom) const;

    std::string characterID;
    PowerUpType type = PowerUpType::None;
    bool characterUnlocked = false;
    int level = 0, maxLevel = 0, cardsOwned = 0;
    GameData_PowerUpLevel record;
    float nextDurationSeconds = 0;

    const StoreEntry* storeEntry = nullptr;
    bool available = false; // the player can pay for the next level now
    bool rewarded = false;  // the player can pay by watching a video
};
