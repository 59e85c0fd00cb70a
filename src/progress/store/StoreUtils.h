#pragma once
#include "progress/store/StoreEntry.h"
#include "progress/store/StoreQuote.h"

// Tells what store entries cost and contain now, and whether the player can buy them.
class StoreUtils {
public:
    // Selects a price of a store entry. Base: the normal price. Player: the current price, for example during a sale.
    ENUMERATION(EntryType, Base, Player)
    using Upgrades = std::map<PowerUpType, StoreEntry*>;

    static StoreQuote Quote(const StoreEntry& entry); // what the player pays now
    static PaymentMethod GetItemPaymentMethod(const StoreEntry& entry);
    // Returns -1 if the entry isn't for sale because it is the prize of a live event.
    static int GetItemCost(const StoreEntry& entry, EntryType price = EntryType::Player);
    // Returns the price that counts now. For an upgrade, that is the price of the step from its current level.
    static const StoreEntry::Cost& CurrentCost(const StoreEntry& entry);
    static int GetAwardedQuantity(const StoreEntry& entry);
    static bool IsStorePurchaseRequired(const StoreEntry& entry);
    static std::string GetStoreIdName(const StoreEntry& entry); // title in the player's language
    static bool IsOsStoreIdValid(const StoreEntry& entry);
    static std::string GetOsStoreId(const StoreEntry& entry, EntryType which);

    static int Balance(PaymentMethod currency);    // amount that the player has; 0 unless `currency` is rings or gems
    static int Shortfall(const StoreQuote& quote); // amount that the player lacks; 0 unless priced in rings or gems
    static bool HasCardsFor(const StoreQuote& quote);
    // Returns 1 if the player can buy the entry now, otherwise 0.
    static int GetAffordableItemCount(const StoreEntry* entry, std::span<const StoreEntryType> removedStoreGroups = {});

    // True at the highest level, or if the next level has no price.
    static bool IsAtMaximumLevel(const StoreEntry& upgrade);
    static bool GetAllowedVideoRewardForUpgrade(const StoreEntry* entry);
    static bool HasEnoughCurrencyForUpgradeLevelUp(std::string_view characterID, PowerUpType type);
    static std::span<StoreEntry* const> CharacterUpgrades(std::string_view characterID);
    static StoreEntry* GetCharacterUpgrade(std::string_view characterID, PowerUpType type);
    static void SetCharacterUpgrade(StoreEntry& upgrade);
    // Returns the upgrades that the player can buy now. Also updates which upgrades can be paid for with a video.
    static Upgrades GetAvailableUpgradesForCharacter(std::string_view characterID);
    // Returns the size of GetAvailableUpgradesForCharacter without allocating memory.
    static int AvailableUpgradesCountForCharacter(std::string_view characterID);
    static bool UpgradeAvailableForCharacter(std::string_view characterID) {
        return AvailableUpgradesCountForCharacter(characterID) > 0;
    }

    static std::vector<StoreEntry*> BuildBundleChildItemList(const StoreEntry& bundle);
    static bool IsBundleOrMetaItemAndOneShot(const StoreEntry* entry);
    static bool IsStoreEntryABooster(const StoreEntry& entry);
    static void HideStoreEntry(std::string_view id, bool hidden);

    // True before the store is ready, and during each purchase.
    static bool IsStoreBusy();
    static bool IsVideoAdAvailable();
};
