#include "progress/store/StoreContent.h"
#include "common/bundles/Internet.h"
#include "common/events/LoadEvent.h"
#include "common/localisation/LanguageUtils.h"
#include "common/messages/VriskServerConnectionInfo.h"
#include "common/saves/PropertyStore.h"
#include "core/logging/QVOutput.h"
#include "engine/text/Unicode.h"
#include "progress/characters/Carousel.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventManager.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreCardsOfferSorting.h"
#include "progress/store/StorePopulator.h"
#include "progress/store/StoreUtils.h"

REGISTER_TYPE(StoreContent);

namespace {

using State = StoreEntry::State;

constexpr std::string_view SaveProperty_OneShots = "One Shot Purchases";
constexpr std::string_view SaveProperty_OneShotsPowerUpTag = "Purchased";

constexpr StoreContent::PowerUpStoreEntryData StorePowerUpData[] = {
    {PowerUpType::Magnet, "STORE_POWERUPS_MAGNET_UPGRADE_TITLE", "STORE_POWERUPS_MAGNET_UPGRADE_DESCRIPTION",
     "PowerUp_RingMagnet"},
    {PowerUpType::VriskLength, "STORE_POWERUPS_VRISKMETER_UPGRADE_TITLE",
     "STORE_POWERUPS_VRISKMETER_UPGRADE_DESCRIPTION", "Upgrade_VriskTime"},
    {PowerUpType::X2Multiplier, "STORE_POWERUPS_X2MULTIPLIER_UPGRADE_TITLE",
     "STORE_POWERUPS_X2MULTIPLIER_UPGRADE_DESCRIPTION", "Upgrade_X2Multiplier"},
    {PowerUpType::Shield, "STORE_POWERUPS_SHIELD_UPGRADE_TITLE", "STORE_POWERUPS_SHIELD_UPGRADE_DESCRIPTION",
     "PowerUp_Shield"},
    {PowerUpType::HeadStart, "STORE_POWERUPS_HEADSTART_UPGRADE_TITLE", "STORE_POWERUPS_HEADSTART_UPGRADE_DESCRIPTION",
     "Bundle_Headstart"},
};

// Creates an entry that never moves and that exists until the game ends, so that pointers to it stay valid.
StoreEntry& NewEntry(StoreEntry entry) { return Shared<std::deque<StoreEntry>>().emplace_back(std::move(entry)); }

bool IsCardOfferHidden(const StoreEntry& offer) {
    const bool unlocked = CharacterState::CharacterUnlocked(offer.m_character);
    if (offer.m_displayIfCharacterUnlocked && unlocked != *offer.m_displayIfCharacterUnlocked) return true;
    if (!offer.m_displayIfEnoughToUnlockCharacter.has_value()) return false;

    const GameData_Character* character = StoreContent::FindCharacterData(offer.m_character);
    if (unlocked || !character) return true;
    const int missing = character->GetCharacterCardUnlockCost() -
                        CharacterCardSystem::Instance().GetNumberOfCardsInPlayerInventory(offer.m_character);
    return missing <= 0 || StoreUtils::GetAwardedQuantity(offer) < missing;
}

bool IsHiddenByItsPayment(const StoreEntry& entry, bool hiddenSoFar) {
    switch (StoreUtils::GetItemPaymentMethod(entry)) {
    case PaymentMethod::Web: return !Internet::ConnectionAvailable();
    case PaymentMethod::External: return !ObjectMonitor::CheckPlugInsAvailable(entry.m_externalPlugIn);
    case PaymentMethod::Free: return hiddenSoFar;
    default: return hiddenSoFar && !StoreContent::ShowHiddenStoreItems();
    }
}

}

void StoreContent::OnCreate() {
    MonoSingleton::OnCreate();
    if (!IsInstance()) return;
    for (const StoreEntry& entry : m_stockList) AddAuthoredEntry(entry);
    AddConversionEntry();
}

void StoreContent::OnStart() {
    LoadEvent::RegisterRoot(this, &StoreContent::Event_OnGameDataLoaded, After<CharacterSaveDataManager>());
    EventDispatch::RegisterInterest("GameDataUpdated", this, &StoreContent::Event_GameDataUpdated);
    EventDispatch::RegisterInterest("EventAction", this, &StoreContent::Event_EventAction);
    EventDispatch::RegisterInterest("NQStorePlugin_Started", this, &StoreContent::Event_NQStorePlugin_Started);
    EventDispatch::RegisterInterest("RequestStoreRefresh", this, &StoreContent::Event_RequestStoreRefresh);
    EventDispatch::RegisterInterest("VriskServerConnectionAttempt", this,
                                    &StoreContent::Event_VriskServerConnectionAttempt);
}

void StoreContent::AddAuthoredEntry(StoreEntry entry) {
    entry.m_identifier = FormatIdentifier(entry.m_identifier);
    for (std::string* id : {&entry.m_title, &entry.m_title_alternative, &entry.m_description, &entry.m_buttonText,
                            &entry.m_purchasedString, &entry.m_offerSellText})
        *id = LanguageUtils::PrepareIdentifier(*id);
    if (entry.m_type == EntryType::Event) entry.m_group = Group::None;

    StoreEntry::Awards& awards = entry.m_awards;
    awards.m_playerRings = awards.m_baseRings;
    awards.m_playerStars = awards.m_baseStars;
    awards.m_playerGems = awards.m_baseGems;
    awards.m_playerCharacterCards = awards.m_baseCharacterCards;
    for (StoreEntry::Cost& cost : entry.m_cost) {
        cost.m_playerCost = cost.m_baseCost;
        cost.m_playerCharacterCardCost = cost.m_baseCharacterCardCost;
    }
    entry.m_paymentBack = entry.m_payment;
    entry.StoreDefaults();

    m_runtimeStockList.push_back(&NewEntry(std::move(entry)));
    ++m_bakedStockCount;
}

// Adds the store entry through which a player buys missing gems with star rings.
void StoreContent::AddConversionEntry() {
    using enum StoreEntry::SupportedPlatforms;
    StoreEntry entry;
    entry.m_identifier = GemsToPrismorsConversionIdentifier;
    entry.m_type = EntryType::Currency;
    entry.m_payment = entry.m_cost[0].m_payment = PaymentMethod::StarRings;
    entry.m_awards.m_baseRings = 0;
    entry.m_state = State::Hidden;
    entry.m_supportedPlatforms = ios | windows | google | amazon | other;
    AddAuthoredEntry(std::move(entry));
    m_gemsToPrismorsConversionStoreEntry = m_runtimeStockList.back();
}

std::string StoreContent::FormatIdentifier(std::string_view id) {
    std::string formatted = ToLower(id);
    std::ranges::replace(formatted, ' ', '_');
    std::erase_if(formatted, [](char letter) { return letter == '\n' || letter == '\r'; });
    return formatted;
}

StoreEntry* StoreContent::GetStoreEntry(std::string_view id, Identifiers) {
    if (IsNull() || id.empty()) return nullptr;
    // The cache's keys are unformatted ids, such as "Single Ring Reward". Known ids need no call of FormatIdentifier.
    auto& cache = Instance()->m_storeEntryCache;
    if (const auto known = cache.find(id); known != cache.end()) return known->second;

    const std::string formatted = FormatIdentifier(id);
    StoreEntry* entry = formatted == id ? Instance()->FindInStock(formatted) : GetStoreEntry(formatted);
    if (entry) cache.emplace(id, entry);
    return entry;
}

StoreEntry* StoreContent::FindInStock(std::string_view formattedID) {
    const auto found = std::ranges::find_if(m_runtimeStockList, [&](const StoreEntry* entry) {
        return entry->m_identifier == formattedID && IsAvailableOnPlatform(entry);
    });
    return found == m_runtimeStockList.end() ? nullptr : *found;
}

StoreEntry* StoreContent::GetStoreEntryForCharacter(std::string_view characterID) {
    if (!StoreInitialised() || characterID == Carousel::DefaultCharacterID) return nullptr;
    return GetStoreEntry(CharacterContentManager::GetStoreIDForCharacter(characterID));
}

std::span<StoreEntry* const> StoreContent::StockList() {
    return NotNull() ? Instance()->m_runtimeStockList : std::span<StoreEntry* const>();
}

std::string StoreContent::ExtractStoreEntryIdentifier(const StoreEntry& entry) {
    if (entry.m_type == EntryType::PowerUp || entry.m_type == EntryType::Upgrade)
        return engine::ToText(entry.m_powerUpType);
    if (entry.m_type == EntryType::Character) return entry.m_character;
    if (entry.m_type != EntryType::Currency) return entry.m_identifier;

    const StoreEntry::Awards& awards = entry.m_awards;
    if (awards.m_baseRings || awards.m_playerRings) return "Rings";
    if (awards.m_baseStars || awards.m_playerStars) return "Prismors";
    return awards.m_baseGems || awards.m_playerGems ? "Gems" : entry.m_identifier;
}

void StoreContent::Event_NQStorePlugin_Started() {
    ResetOsStoreState();
    m_storeInitialised = true;
    EventDispatch::GenerateEvent("OnStoreInitialised");
}

void StoreContent::Event_RequestStoreRefresh() {
    if (m_storeInitialised) ResetOsStoreState();
}

void StoreContent::Event_VriskServerConnectionAttempt(const VriskServerConnectionInfo& connection) {
    if (connection.Connected()) RefreshStoreState();
}

void StoreContent::RefreshStoreState(bool forceReset) {
    if (forceReset || !StoreUtils::IsStoreBusy()) ResetOsStoreState();
}

// Makes all screens refresh the store entries that they show. Doesn't contact an app store.
void StoreContent::ResetOsStoreState() {
    EventDispatch::GenerateEvent("OnStoreUpdateFinished");
    EventDispatch::GenerateEvent("OnStoreUpdateStarted");
}

void StoreContent::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    OneShot_LoadData(properties);
    StorePopulator::LoadPropertyStoreData(properties);
    for (StoreEntry* entry : m_runtimeStockList) OneShot_IsPurchased(entry);
    RefreshCharacterUpgradeStoreEntries();
    EventDispatch::GenerateEvent("RefreshCarousel");
}

void StoreContent::Event_GameDataUpdated(const GameData& data, GameData::GameDataTypes type) {
    if (type != GameData::GameDataTypes::Server) return;
    StorePopulator::UpdateGameData(data);
    m_gameData = data;
    RefreshCharacterUpgradeStoreEntries();
}

bool StoreContent::IsAvailableOnPlatform(const StoreEntry* entry) {
    return entry && HasFlag(entry->m_supportedPlatforms, GetCurrentPlatform());
}

bool StoreContent::IsVirtualCurrency(PaymentMethod method) {
    return method == PaymentMethod::Rings || method == PaymentMethod::StarRings || method == PaymentMethod::Gems;
}

bool StoreContent::IsItemAvailableToBuy(StoreEntry* entry) {
    if (!entry || !StoreInitialised() || OneShot_IsPurchased(entry) || !IsAvailableOnPlatform(entry)) return false;
    return std::ranges::none_of(entry->m_metaItems, [](const StoreEntry::MetaItem& part) {
        return part.m_forceHideParentIfPurchased && OneShot_IsPurchased(GetStoreEntry(part.m_id));
    });
}

void StoreContent::ValidateEntry(StoreEntry& entry) {
    const bool isCharacter = entry.m_type == EntryType::Character;
    const bool isOwned =
        isCharacter && (CharacterState::CharacterUnlocked(entry.m_character) ||
                        CharacterCardSystem::Instance().EnoughInventoryCardsToUnlockCharacter(entry.m_character));
    bool hidden = IsHiddenByItsPayment(entry, entry.Has(State::Hidden) || isOwned) || !IsAvailableOnPlatform(&entry);
    if (!IsItemAvailableToBuy(&entry) && !isCharacter && entry.m_type != EntryType::Currency) hidden = true;
    if (OneShot_IsPurchased(&entry) && entry.Has(State::ShowIfPurchased)) hidden = false;
    if (entry.m_type == EntryType::CharacterCards && entry.m_group == Group::CharacterCardsStore)
        hidden = IsCardOfferHidden(entry);
    entry.m_hiddenByValidation = hidden;
}

void StoreContent::ValidateStoreContent() {
    std::set<std::string_view> seen, twice;
    for (const StoreEntry* entry : StockList())
        if (!seen.insert(entry->m_identifier).second) twice.insert(entry->m_identifier);
    if (!twice.empty()) throw std::logic_error(fmt::format("Store entries share an id:\n{}", fmt::join(twice, "\n")));
}

std::string StoreContent::OneShot_Identifier(const StoreEntry& entry) {
    if (entry.m_type == EntryType::PowerUp || entry.m_type == EntryType::Upgrade)
        return fmt::format("{}{}", SaveProperty_OneShotsPowerUpTag, NameOf(entry.m_powerUpType));
    if (entry.m_type != EntryType::Character) return entry.m_identifier;
    return std::string(CharacterContentManager::GetStoreIDForCharacter(entry.m_character));
}

bool StoreContent::OneShot_IsPurchased(std::string_view oneShotId) {
    if (IsNull()) return false;
    const std::vector<std::string>& bought = Instance()->m_OneShotsPurchased;
    return std::ranges::find(bought, oneShotId) != bought.end();
}

bool StoreContent::OneShot_CheckOneShotPurchased(const StoreEntry* entry) {
    return entry && entry->IsOneShot() && OneShot_IsPurchased(OneShot_Identifier(*entry));
}

bool StoreContent::OneShot_IsPurchased(StoreEntry* entry) {
    if (!entry) return false;
    const bool bought = OneShot_CheckOneShotPurchased(entry);
    entry->Set(State::Purchased, bought);
    entry->m_payment = bought ? PaymentMethod::Free : entry->m_paymentBack;
    return bought;
}

void StoreContent::OneShot_MarkPurchased(StoreEntry& entry) {
    if (!entry.IsOneShot())
        return QVOutput::LogError("StoreContent::OneShot_MarkPurchased() Character must be a one shot purchase");
    if (std::string id = OneShot_Identifier(entry); !OneShot_IsPurchased(id))
        Instance()->m_OneShotsPurchased.push_back(std::move(id));
    entry.Set(State::Purchased, true);
    Instance()->OneShot_SaveData();
}

void StoreContent::OneShot_LoadData(const ActiveProperties& properties) {
    const std::string ids = properties.GetString(SaveProperty_OneShots);
    m_OneShotsPurchased = ids.empty() ? std::vector<std::string>() : Split(ids, ',');
}

void StoreContent::OneShot_SaveData() const {
    PropertyStore::Store(SaveProperty_OneShots, fmt::to_string(fmt::join(m_OneShotsPurchased, ",")));
}

int StoreContent::GetPrismorsConvertedFromGems(int gems) {
    return TruncateToInt(std::ceil(Instance()->m_gemsToPrismorsConversionRate * float(gems)));
}

StoreEntry& StoreContent::PriceConversion(int gems) {
    StoreEntry& conversion = *Instance()->m_gemsToPrismorsConversionStoreEntry;
    conversion.SetPrice(GetPrismorsConvertedFromGems(gems));
    EventDispatch::GenerateEvent("OnStoreEntryDefaultsUpdated");
    return conversion;
}

bool StoreContent::IsGemsToPrismorsConversionStoreEntry(const StoreEntry* entry) {
    return entry && NotNull() && entry == Instance()->m_gemsToPrismorsConversionStoreEntry;
}

const StoreContent::PowerUpStoreEntryData* StoreContent::GetPowerUpStoreData(PowerUpType type) {
    const auto row = std::ranges::find(StorePowerUpData, type, &PowerUpStoreEntryData::type);
    return row == std::end(StorePowerUpData) ? nullptr : row;
}

const GameData_Character* StoreContent::FindCharacterData(std::string_view characterID) {
    if (IsNull() || !Instance()->m_gameData) return nullptr;
    return Instance()->m_gameData->Characters().FindCharacterData(characterID);
}

StoreContent::UpgradeRewards StoreContent::GetRewardsForUpgradeLevel(int level, PowerUpType type,
                                                                     std::string_view characterID) {
    const GameData_Character* character = FindCharacterData(characterID);
    const GameData_PowerUps* table = character ? character->GetPowerUpData() : nullptr;
    const GameData_PowerUpLevel* record = table ? table->GetPowerUpLevel(type, level) : nullptr;
    return record ? UpgradeRewards{record->rewardXP, record->rewardGems, record->rewardKorvex} : UpgradeRewards();
}

void StoreContent::RefreshCharacterUpgradeStoreEntries() {
    if (!m_gameData || !m_gameData->IsInitialised() || !PropertyStore::IsSaveGameLoaded()) return;
    for (const std::string& characterID : m_gameData->Characters().CharacterIDs()) {
        const GameData_Character* character = FindCharacterData(characterID);
        if (!character) return;
        for (const PowerUpType type : PowerUpsInventory::UpgradeablePowerUps) {
            StoreEntry& entry = FindOrAddUpgradeEntry(characterID, type);
            StoreUtils::SetCharacterUpgrade(entry);
            SetupStoreEntryUpgradesForCharacter(entry, *character, type);
        }
    }
    EventDispatch::GenerateEvent("OnStoreEntryDefaultsUpdated");
}

StoreEntry& StoreContent::FindOrAddUpgradeEntry(const std::string& characterID, PowerUpType type) {
    const std::string id = FormatIdentifier(fmt::format("{} {} Upgrade", characterID, NameOf(type)));
    const std::span baked = std::span(m_runtimeStockList).first(m_bakedStockCount);
    if (const auto found = std::ranges::find(baked, id, &StoreEntry::m_identifier); found != baked.end())
        return **found;

    const PowerUpStoreEntryData& texts = *GetPowerUpStoreData(type);
    StoreEntry& entry = NewEntry({});
    entry.m_identifier = id;
    entry.m_type = EntryType::Upgrade;
    entry.m_character = characterID;
    entry.m_powerUpType = type;
    entry.m_payment = entry.m_paymentBack = PaymentMethod::Mixed;
    entry.m_supportedPlatforms = GetCurrentPlatform();
    entry.m_title = texts.storeTitleLocID;
    entry.m_description = texts.storeDescriptionLocID;
    entry.m_image = texts.storeImageID;
    entry.StoreDefaults();
    m_runtimeStockList.insert(m_runtimeStockList.begin(), &entry);
    ++m_bakedStockCount;
    return entry;
}

void StoreContent::SetupStoreEntryUpgradesForCharacter(StoreEntry& entry, const GameData_Character& character,
                                                       PowerUpType type) {
    entry.m_upgradeInitialLevel = character.GetStartingLevelForPowerup(type);
    entry.m_powerUpSlots = character.GetMaximumLevelForPowerUp(type);

    const GameData_PowerUps* table = character.GetPowerUpData();
    // There is one price for each step to the next level, so 5 levels have 4 prices.
    entry.m_cost.resize(table ? std::max(table->GetLevelsPowerUpType(type) - 1, 0) : 0);
    for (int level = 0; StoreEntry::Cost & cost : entry.m_cost) {
        const GameData_PowerUpLevel& record = *table->GetPowerUpLevel(type, level++);
        cost.m_playerCost = record.GetUpgradeCost();
        cost.m_payment = record.GetPaymentMethod();
        cost.m_allowVideoPayment = record.costRewardedVideo;
        cost.m_baseCharacterCardCost = cost.m_playerCharacterCardCost = record.costCharacterCards;
        cost.m_characterCardID = entry.m_character;
    }
}

void StoreContent::Event_EventAction(const Event* event, Event::EventActions) {
    if (event) UpdateEventEffectStoreEntries(*event);
}

void StoreContent::UpdateEventEffectStoreEntries(const Event& event) {
    const auto effects =
        EventManager::GetEffectBehavioursOfType<IEventEffectStoreEntry>({.eventUniqueId = event.UniqueId()});
    const std::vector<StoreEntry*> before = std::move(m_eventStoreEntries[event.UniqueId()]);
    m_eventStoreEntries.erase(event.UniqueId());
    for (StoreEntry* entry : before) std::erase(m_runtimeStockList, entry);
    if (effects.empty()) return;

    for (const IEventEffectStoreEntry* effect : effects) {
        const std::string id = effect->StoreEntryIdentifier();
        const auto kept = std::ranges::find(before, id, &StoreEntry::m_identifier);
        StoreEntry& entry = kept != before.end() ? **kept : NewEntry({});
        effect->UpdateStoreEntry(entry);
        m_eventStoreEntries[event.UniqueId()].push_back(&entry);
        m_runtimeStockList.push_back(&entry);
        // An offer that ends can still be found by its id, until another offer takes over the id.
        std::erase_if(m_storeEntryCache, [&](const auto& known) { return known.second->m_identifier == id; });
    }
    SortRuntimeStoreEntries();
    EventDispatch::GenerateEvent("OnStoreEntryDefaultsUpdated");
}

void StoreContent::SortRuntimeStoreEntries() {
    std::ranges::stable_sort(std::span(m_runtimeStockList).subspan(m_bakedStockCount), StoreCardsOfferSorting());
}
