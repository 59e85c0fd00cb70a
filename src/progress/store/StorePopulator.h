#pragma once
#include "core/Engine.h"

class GameData;
struct StoreEntry;

// Tells a card of the store which state to show, and keeps the rule by which a video pays for some upgrades: so many in
// a window of time, and so many of a character at once.
class StorePopulator {
public:
    FLAG_ENUMERATION(Display, IgnoreTimeOut = 1, UpdateDownload = 2)
    ENUMERATION(PurchaseOptions, Available, Unavailable, Purchased, Pending, Downloading)
    // Never none, and the same one for as long as nothing in it changes: comparing two tells whether to draw anew.
    using UpgradeList = std::shared_ptr<const std::vector<StoreEntry*>>;

    static PurchaseOptions DeterminePurchaseOption(const StoreEntry* entry, Display flags, bool ignoreHiddenState);

    // The cheapest first.
    static UpgradeList GetRewardedVideoUpgrades(std::string_view characterID);
    static bool IsRewardedVideoUpgradeAllowed(std::string_view characterID);
    static bool IsRewardedVideoUpgradeAllowed(const StoreEntry& upgrade);
    // For the store, when a video has paid for it. What is no such upgrade does not count.
    static void ConsumeRewardedVideoUpgrade(const StoreEntry& upgrade);

    static void LoadPropertyStoreData();
    static void UpdateGameData(const GameData& serverData);
};
