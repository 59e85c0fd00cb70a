#pragma once
#include "progress/store/StoreEntry.h"

class ActiveProperties;
class GameData;

// How an entry of the store can be had at present, and which upgrades a video pays for: so many of a character at once,
// and so many in a window of time. The limits are in the tuning's GameData_CharacterUpgrades.
class StorePopulator {
public:
    FLAG_ENUMERATION(Display, IgnoreTimeOut = 1, UpdateDownload = 2)
    ENUMERATION(PurchaseOptions, Available, Unavailable, Purchased, Pending, Downloading)
    // Never none, and the same one for as long as nothing in it changes: comparing two tells whether to draw anew.
    using UpgradeList = std::shared_ptr<const std::vector<StoreEntry*>>;

    static PurchaseOptions DeterminePurchaseOption(const StoreEntry& entry, Display flags);

    static UpgradeList GetRewardedVideoUpgrades(std::string_view characterID); // the cheapest first
    static bool IsRewardedVideoUpgradeAllowed(std::string_view characterID);
    static bool IsRewardedVideoUpgradeAllowed(const StoreEntry& upgrade);
    // For the store, when a video has paid for it. What is no such upgrade does not count.
    static void ConsumeRewardedVideoUpgrade(const StoreEntry& upgrade);

    // For the catalogue, which hears of both.
    static void LoadPropertyStoreData(const ActiveProperties& save);
    static void UpdateGameData(const GameData& serverData);
};
