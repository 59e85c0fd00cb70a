#pragma once
#include "core/systems/MonoSingleton.h"
#include "progress/liveevents/Event.h"
#include "progress/store/StoreEntry.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
struct VriskServerConnectionInfo;

// The list of everything that the game sells or gives, including the offers of live events. Raises "OnStoreInitialised"
// when the store is ready. Lives in the global scene.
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
    struct PowerUpStoreEntryData {
        PowerUpType type;
        std::string_view storeTitleLocID, storeDescriptionLocID, storeImageID;
    };

    // Store entries that give one ring, one star ring or one card. For larger rewards, the same entry is given many
    // times.
    static constexpr std::string_view DefaultRingOffer = "Single Ring Reward", DefaultStarOffer = "Single Star Reward",
                                      DefaultCardsOffer = "Default Character Cards Reward";
    static constexpr std::string_view GemsToPrismorsConversionIdentifier = "GemsToPrismorsConversion";

    // Converts an id to the form that entries use: "Single Ring Reward" becomes "single_ring_reward".
    static std::string FormatIdentifier(std::string_view id);
    // Finds an entry by its id. Letter case doesn't matter, and blanks count as underscores. Null for an unknown id.
    static StoreEntry* GetStoreEntry(std::string_view id, Identifiers = Identifiers::Name);
    static StoreEntry* GetStoreEntryNoAsserts(std::string_view id, Identifiers = Identifiers::Name) {
        return GetStoreEntry(id);
    }
    static StoreEntry* GetStoreEntryForCharacter(std::string_view characterID);
    static std::span<StoreEntry* const> StockList();
    std::span<const StoreEntry> AuthoredEntries() const { return m_stockList; }
    static std::string ExtractStoreEntryIdentifier(const StoreEntry& entry);

    static bool StoreInitialised() { return NotNull() && Instance()->m_storeInitialised; }
    // Makes the store's screens redraw. Does nothing while the store is busy, unless `forceReset` is true.
    static void RefreshStoreState(bool forceReset = false);

    static StoreEntry::SupportedPlatforms GetCurrentPlatform() { return StoreEntry::SupportedPlatforms::google; }
    static bool IsAvailableOnPlatform(const StoreEntry* entry);
    static bool IsAvailableOnPlatform(std::string_view id) { return IsAvailableOnPlatform(GetStoreEntry(id)); }
    static bool IsVirtualCurrency(PaymentMethod method);
    static bool IsItemAvailableToBuy(StoreEntry* entry);
    // Updates the return value of StoreEntry::IsHidden(). Screens must call this before they show an entry.
    static void ValidateEntry(StoreEntry& entry);
    static bool ShowHiddenStoreItems() { return NotNull() && Instance()->m_showHiddenStoreItems; }
    static void SetShowHiddenStoreItems(bool show) { Instance()->m_showHiddenStoreItems = show; }
    // Throws if two entries have the same id.
    static void ValidateStoreContent();

    // Returns the id under which a one-time purchase is saved.
    static std::string OneShot_Identifier(const StoreEntry& entry);
    static bool OneShot_IsPurchased(std::string_view oneShotId);
    static bool OneShot_CheckOneShotPurchased(const StoreEntry* entry);
    static bool OneShot_IsPurchased(StoreEntry* entry); // also updates the entry's m_payment and its Purchased flag
    static void OneShot_MarkPurchased(StoreEntry& entry);

    // Returns the price of this number of gems in star rings (Prismors).
    static int GetPrismorsConvertedFromGems(int gems);
    // Returns the store entry that sells this number of gems for star rings, and updates the entry's price.
    static StoreEntry& PriceConversion(int gems);
    static bool IsGemsToPrismorsConversionStoreEntry(const StoreEntry* entry);

    // Returns the texts and the picture for the upgrades of a power-up.
    static const PowerUpStoreEntryData* GetPowerUpStoreData(PowerUpType type);
    static UpgradeRewards GetRewardsForUpgradeLevel(int level, PowerUpType type, std::string_view characterID);
    // Returns null if the tuning data isn't loaded yet or doesn't contain the character.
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

    std::vector<StoreEntry> m_stockList;
    float m_gemsToPrismorsConversionRate = 2; // price of one gem in star rings (Prismors)

    bool m_storeInitialised = false;
    std::vector<StoreEntry*> m_runtimeStockList; // entries of live events come last
    std::size_t m_bakedStockCount = 0;           // number of entries that aren't from live events
    std::map<std::string, std::vector<StoreEntry*>> m_eventStoreEntries; // keyed by the event's unique id
    std::map<std::string, StoreEntry*, std::less<>> m_storeEntryCache;
    StoreEntry* m_gemsToPrismorsConversionStoreEntry = nullptr;
    std::vector<std::string> m_OneShotsPurchased;
    Ref<const GameData> m_gameData;
    bool m_showHiddenStoreItems = false;

    DESCRIBE(StoreContent, MonoSingleton<StoreContent>, m_stockList, m_gemsToPrismorsConversionRate)
};
