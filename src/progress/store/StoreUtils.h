#pragma once
#include "progress/store/StoreEntry.h"
#include "progress/store/StoreQuote.h"

// Questions about the entries of the store: what one costs and gives now, and whether the player can have it.
class StoreUtils {
public:
    ENUMERATION(EntryType, Base, Player) // which of its two prices
    using Upgrades = std::map<PowerUpType, StoreEntry*>;

    // Prices
    static StoreQuote Quote(const StoreEntry& entry); // what the player pays now
    static PaymentMethod GetItemPaymentMethod(const StoreEntry& entry);
    static int GetItemCost(const StoreEntry& entry, EntryType price = EntryType::Player); // -1 for an event's prize
    // The price that counts now: for an upgrade that of the step from its present level.
    static const StoreEntry::Cost& CurrentCost(const StoreEntry& entry);
    static int GetAwardedQuantity(const StoreEntry& entry);
    static bool IsStorePurchaseRequired(const StoreEntry& entry);
    static std::string GetStoreIdName(const StoreEntry& entry); // its title, in the player's language
    static bool IsOsStoreIdValid(const StoreEntry& entry);
    static std::string GetOsStoreId(const StoreEntry& entry, EntryType which);

    // What the player can pay
    static int Balance(PaymentMethod currency);    // 0 for what is no wallet
    static int Shortfall(const StoreQuote& quote); // what the wallet lacks; 0 for what is not paid from a wallet
    static bool HasCardsFor(const StoreQuote& quote);
    // 1 if he can buy it now, else 0.
    static int GetAffordableItemCount(const StoreEntry* entry, std::span<const StoreEntryType> removedStoreGroups = {});

    // Upgrades. A level without a price counts as the highest.
    static bool IsAtMaximumLevel(const StoreEntry& upgrade);
    static bool GetAllowedVideoRewardForUpgrade(const StoreEntry* entry);
    static bool HasEnoughCurrencyForUpgradeLevelUp(std::string_view characterID, PowerUpType type);
    static std::span<StoreEntry* const> CharacterUpgrades(std::string_view characterID);
    static StoreEntry* GetCharacterUpgrade(std::string_view characterID, PowerUpType type);
    static void SetCharacterUpgrade(StoreEntry& upgrade); // for the catalogue
    // Those that he can buy now. All three also decide which of the character's upgrades are offered for a video; the
    // last two allocate nothing.
    static Upgrades GetAvailableUpgradesForCharacter(std::string_view characterID);
    static int AvailableUpgradesCountForCharacter(std::string_view characterID);
    static bool UpgradeAvailableForCharacter(std::string_view characterID) {
        return AvailableUpgradesCountForCharacter(characterID) > 0;
    }

    // Bundles
    static std::vector<StoreEntry*> BuildBundleChildItemList(const StoreEntry& bundle);
    static bool IsBundleOrMetaItemAndOneShot(const StoreEntry* entry);
    static bool IsStoreEntryABooster(const StoreEntry& entry);
    static void HideStoreEntry(std::string_view id, bool hidden);

    // Until the store has opened, and during a purchase.
    static bool IsStoreBusy();
    static bool IsVideoAdAvailable();
};
