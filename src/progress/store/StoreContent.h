#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/liveevents/Event.h"
#include "progress/store/StoreEntry.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
struct VriskServerConnectionInfo;

// The catalogue of all that the game sells or gives: the authored entries, an upgrade for each character and power-up
// of the tuning, and the offers of live events. It also remembers which one-shots are bought. It opens with
// "OnStoreInitialised". One for the whole game; lives in the global scene.
class StoreContent : public MonoSingleton<StoreContent> {
public:
    using StoreEntry = ::StoreEntry;
    using EntryType = StoreEntryType;
    using Group = StoreGroup;
    using PaymentMethod = ::PaymentMethod;
    ENUMERATION(Identifiers, Name)

    struct UpgradeRewards {
        int rewardXP = 0, rewardGems = 0, rewardKorvex = 0;
    };
    // What a card is worth to a player who has no use for it.
    struct SpareCardWorth {
        CharacterCardRarity rarity = CharacterCardRarity::Common;
        int rings = 0;

        DESCRIBE(SpareCardWorth, void, rarity, rings)
    };
    struct PowerUpStoreEntryData {
        PowerUpType type;
        std::string_view storeTitleLocID, storeDescriptionLocID, storeImageID;
    };

    // One of each, to be given in any quantity.
    static constexpr std::string_view DefaultRingOffer = "Single Ring Reward", DefaultStarOffer = "Single Star Reward",
                                      DefaultCardsOffer = "Default Character Cards Reward";
    static constexpr std::string_view GemsToPrismorsConversionIdentifier = "GemsToPrismorsConversion";

    // Finding entries. An id may be written in any letter case, with blanks or underscores; an unknown one gives none.
    static std::string FormatIdentifier(std::string_view id);
    static StoreEntry* GetStoreEntry(std::string_view id, Identifiers = Identifiers::Name);
    static StoreEntry* GetStoreEntryNoAsserts(std::string_view id, Identifiers = Identifiers::Name) {
        return GetStoreEntry(id);
    }
    static StoreEntry* GetStoreEntryForCharacter(std::string_view characterID);
    static std::span<StoreEntry* const> StockList();
    std::span<const StoreEntry> AuthoredEntries() const { return m_stockList; }
    static std::string ExtractStoreEntryIdentifier(const StoreEntry& entry);

    static bool StoreInitialised() { return NotNull() && Instance()->m_storeInitialised; }
    // Makes the store's screens draw anew; unless forced, not while the store is busy.
    static void RefreshStoreState(bool forceReset = false);

    // What is on offer
    static StoreEntry::SupportedPlatforms GetCurrentPlatform() { return StoreEntry::SupportedPlatforms::google; }
    static bool IsAvailableOnPlatform(const StoreEntry* entry);
    static bool IsAvailableOnPlatform(std::string_view id) { return IsAvailableOnPlatform(GetStoreEntry(id)); }
    static bool IsVirtualCurrency(PaymentMethod method);
    static bool IsItemAvailableToBuy(StoreEntry* entry);
    // Decides anew whether it is hidden. Every screen does so before it shows an entry.
    static void ValidateEntry(StoreEntry& entry);
    static bool ShowHiddenStoreItems() { return NotNull() && Instance()->m_showHiddenStoreItems; }
    static void SetShowHiddenStoreItems(bool show) { Instance()->m_showHiddenStoreItems = show; }
    // Throws if two entries share an id.
    static void ValidateStoreContent();

    // What can be bought once
    static std::string OneShot_Identifier(const StoreEntry& entry);
    static bool OneShot_IsPurchased(std::string_view oneShotId);
    static bool OneShot_CheckOneShotPurchased(const StoreEntry* entry);
    static bool OneShot_IsPurchased(StoreEntry* entry); // also brings its flag and its payment up to date
    static void OneShot_MarkPurchased(StoreEntry& entry);

    // Gems that are missing are paid in star rings.
    static int GetPrismorsConvertedFromGems(int gems);
    static StoreEntry& PriceConversion(int gems); // a sale may lower it
    static bool IsGemsToPrismorsConversionStoreEntry(const StoreEntry* entry);

    // The gold rings that a player gets in place of cards that he has no use for. 0 if the character needs cards.
    static int RingsForSpareCards(std::string_view characterID, int cards);

    // Upgrades
    static const PowerUpStoreEntryData* GetPowerUpStoreData(PowerUpType type);
    static UpgradeRewards GetRewardsForUpgradeLevel(int level, PowerUpType type, std::string_view characterID);
    // None before the tuning has come, or if it does not know him.
    static const GameData_Character* FindCharacterData(std::string_view characterID);
    static void SetupStoreEntryUpgradesForCharacter(StoreEntry& entry, const GameData_Character& character,
                                                    PowerUpType type);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void AddAuthoredEntry(StoreEntry entry);
    void AddConversionEntry();
    StoreEntry* FindInStock(std::string_view formattedID);
    static void ResetOsStoreState();
    void LimitConversionPrice() const; // to what the packs cost that hold as many gems

    void RefreshCharacterUpgradeStoreEntries();
    StoreEntry& FindOrAddUpgradeEntry(const std::string& characterID, PowerUpType type);
    void UpdateEventEffectStoreEntries(const Event& event);
    void SortRuntimeStoreEntries();

    void OneShot_LoadData(const ActiveProperties& properties);
    void OneShot_SaveData() const;

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_GameDataUpdated(const GameData& data, GameData::GameDataTypes type);
    void Event_EventAction(const Event* event, Event::EventActions action);
    void Event_NQStorePlugin_Started();
    void Event_RequestStoreRefresh();
    void Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection);

    // Authored
    std::vector<StoreEntry> m_stockList;
    float m_gemsToPrismorsConversionRate = 2; // star rings for a gem
    std::vector<SpareCardWorth> m_spareCardWorths;

    bool m_storeInitialised = false;
    std::vector<StoreEntry*> m_runtimeStockList;                         // those of live events last
    std::size_t m_bakedStockCount = 0;                                   // how many come before these
    std::map<std::string, std::vector<StoreEntry*>> m_eventStoreEntries; // by the event's unique id
    std::map<std::string, StoreEntry*, std::less<>> m_storeEntryCache;
    StoreEntry* m_gemsToPrismorsConversionStoreEntry = nullptr;
    int m_gemsToConvert = 0;
    std::vector<std::string> m_OneShotsPurchased;
    Ref<const GameData> m_gameData;
    bool m_showHiddenStoreItems = false;

    DESCRIBE(StoreContent, MonoSingleton<StoreContent>, m_stockList, m_gemsToPrismorsConversionRate, m_spareCardWorths)
};
