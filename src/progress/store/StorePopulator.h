#pragma once
#include "progress/store/StoreEntry.h"

class ActiveProperties;
class GameData;

// Tells how a store entry can be bought now, and which upgrades the player can get for watching a video. The tuning
// data GameData_CharacterUpgrades limits these upgrades.
class StorePopulator {
public:
    FLAG_ENUMERATION(Display, IgnoreTimeOut = 1, UpdateDownload = 2)
    ENUMERATION(PurchaseOptions, Available, Unavailable, Purchased, Pending, Downloading)
    // Never null. The pointer stays the same until the list changes, so comparing pointers tells whether to redraw.
    using UpgradeList = std::shared_ptr<const std::vector<StoreEntry*>>;

    static PurchaseOptions DeterminePurchaseOption(const StoreEntry& entry, Display flags);

    static UpgradeList GetRewardedVideoUpgrades(std::string_view characterID); // cheapest first
    static bool IsRewardedVideoUpgradeAllowed(std::string_view characterID);
    static bool IsRewardedVideoUpgradeAllowed(const StoreEntry& upgrade);
    // Counts an upgrade that the player got for watching a video, because the number of such upgrades is limited.
    // Ignores entries that weren't offered for a video.
    static void ConsumeRewardedVideoUpgrade(const StoreEntry& upgrade);

    // Reads from the save how many upgrades the player has recently got for watching videos.
    static void LoadPropertyStoreData(const ActiveProperties& save);
    // Reads from the tuning data how many upgrades the player can get for watching videos.
    static void UpdateGameData(const GameData& serverData);
};
