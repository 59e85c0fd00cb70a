#include "progress/saves/SavedProgress.h"
#include "core/json/JSONRecord.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/Characters.h"
#include "progress/levels/XpSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/saves/EarningsLedger.h"
#include "progress/saves/SaveGameTools.h"
#include "progress/stats/AchievementTracker.h"
#include "progress/store/StoreContent.h"
#include "progress/zones/BuilderSaveData.h"

namespace SavedProgress {
namespace {

using Property = PropertyList::Property;
using Type = PropertyStoreComparison::PropertyComparisonType;

// Limit for numbers from a save, so that their sum can't overflow.
constexpr std::int64_t mostOfAnything = 1'000'000'000'000;

std::int64_t NumberIn(std::string_view text) {
    return std::clamp<std::int64_t>(ParseNumber<std::int64_t>(text).value_or(0), 0, mostOfAnything);
}

void ReadNumber(const Property& property, const PropertyList&, Items& items) {
    items[property.name] = {NumberIn(property.value)};
}

void ReadLevel(const Property& xp, const PropertyList&, Items& items) {
    if (XpSystem::IsNull()) return;
    const int firstLevel = XpSystem::GetLevelFromXPAmount(0);
    items[xp.name] = {XpSystem::GetLevelFromXPAmount(TruncateToInt(double(NumberIn(xp.value)))) - firstLevel};
}

// Adds a separate item for the runs on each device. When two saves are compared, 5 runs on a phone are then not
// mistaken for 5 runs on a tablet.
void ReadRuns(const Property& total, const PropertyList& save, Items& items) {
    std::int64_t onUnknownDevices = NumberIn(total.value);
    for (const auto& [device, runs] : EarningsLedger::Record::Of(save).m_runs) {
        items[device] = {runs};
        onUnknownDevices -= runs;
    }
    items[total.name] = {std::max<std::int64_t>(onUnknownDevices, 0)};
}

// Reads a personal best, such as the longest run. Skips the best score, because it is listed separately as HighScore.
void ReadRecord(const Property& best, const PropertyList&, Items& items) {
    if (!best.name.starts_with("Score"))
        // With `shown` = 0, each better record counts as 1 when the player compares two saves.
        items[best.name] = {.amount = TruncateToInt(ParseNumber<float>(best.value).value_or(0)), .shown = 0};
}

void ReadAchievement(const Property& property, const PropertyList&, Items& items) {
    using State = AchievementTracker::Achievement::State;
    items[property.name] = {(State(int(NumberIn(property.value))) & (State::Completed | State::Pending)) != State()};
}

void ReadSite(const Property& site, const PropertyList&, Items& items) {
    const BuilderSaveData record = JSONRecord::Read<BuilderSaveData>(site.value).value_or(BuilderSaveData());
    for (const int pin : record.m_completePinIndices) items[fmt::format("{} {}", site.name, pin)] = {1};
}

template <PowerUpType... types> void ReadPowerUps(const Property& shared, const PropertyList&, Items& items) {
    const PowerUpValues counts = JSONRecord::Read<PowerUpValues>(shared.value).value_or(PowerUpValues());
    for (const PowerUpType type : {types...}) items[std::string(NameOf(type))] = {counts.GetPowerUpValue(type)};
}

// Reads the prizes and purchases that the player hasn't received yet. `owed` lists them, separated by commas.
void ReadOwed(const Property& owed, const PropertyList&, Items& items) {
    for (const std::string& entry : Split(owed.value, ',', EmptyParts::Drop)) items[entry] = {items[entry].amount + 1};
}

CharacterSaveData CharacterIn(const Property& property) {
    CharacterSaveData record =
        CharacterSaveDataManager::GetCharacterSaveDataFromJSON(property.value).value_or(CharacterSaveData());
    record.CharacterID = CharacterSaveDataManager::GetCharacterIDFromProperty(property.name).value_or("");
    return record;
}

template <CharacterCardRarity rarity> void ReadUnlocked(const Property& property, const PropertyList&, Items& items) {
    const CharacterSaveData character = CharacterIn(property);
    const bool isGiven = CharacterSaveDataManager::ForcedUnlockState(character.CharacterID).has_value();
    if (!isGiven && Characters::RarityOf(character.CharacterID) == rarity)
        items[property.name] = {character.GetUnlockState()};
}

template <CharacterCardRarity rarity> void ReadCards(const Property& property, const PropertyList&, Items& items) {
    const CharacterSaveData character = CharacterIn(property);
    if (Characters::RarityOf(character.CharacterID) == rarity) items[property.name] = {character.GetCardsCollected()};
}

std::int64_t PriceInGoldRings(const StoreEntry::Cost& cost, CharacterCardRarity rarity) {
    const std::int64_t cards = SaveGameTools::GetGoldRingValueForCharacterCards(cost.m_playerCharacterCardCost, rarity);
    switch (cost.m_payment) {
    case PaymentMethod::Rings: return cards + SaveGameTools::GetGoldRingValue(cost.m_playerCost, Type::GoldRings);
    case PaymentMethod::StarRings: return cards + SaveGameTools::GetGoldRingValue(cost.m_playerCost, Type::Prismors);
    case PaymentMethod::Gems: return cards + SaveGameTools::GetGoldRingValue(cost.m_playerCost, Type::Gems);
    default: return cards;
    }
}

// Returns the store's price for the upgrade levels that the player has bought.
std::int64_t UpgradeValue(const CharacterSaveData& character, PowerUpType type) {
    const auto stock = StoreContent::StockList();
    const auto upgrade = std::ranges::find_if(stock, [&](const StoreEntry* entry) {
        return entry->m_character == character.CharacterID && entry->m_type == StoreEntryType::Upgrade &&
               entry->m_powerUpType == type;
    });
    if (upgrade == stock.end()) return 0;
    const int first = PowerUpsInventory::GetMinimumPowerUpLevel(type, character.CharacterID);
    std::int64_t value = 0;
    for (const StoreEntry::Cost& step :
         (*upgrade)->m_cost | std::views::take(character.GetPowerUpLevel(type)) | std::views::drop(first))
        value += PriceInGoldRings(step, Characters::RarityOf(character.CharacterID));
    return value;
}

void ReadUpgrades(const Property& property, const PropertyList&, Items& items) {
    const CharacterSaveData character = CharacterIn(property);
    for (const PowerUpType type : PowerUpsInventory::UpgradeablePowerUps)
        items[fmt::format("{} {}", property.name, NameOf(type))] = {.amount = character.GetLevelsBought(type),
                                                                    .shown = UpgradeValue(character, type)};
}

using enum PropertyStoreComparison::PropertyComparisonType;
using enum CharacterCardRarity;
using enum PowerUpType;

// All kinds of progress that are compared when the local save differs from the server's copy.
constexpr Kind kinds[] = {
    {GoldRings, "CLOUD_CONFLICT_GSRINVENTORY"_text, 1, "Banked Rings Total", ReadNumber, Kind::Spendable},
    {Prismors, "CLOUD_CONFLICT_KORVEXINVENTORY"_text, 200, "Star Rings Total", ReadNumber, Kind::Spendable},
    {Gems, "CLOUD_CONFLICT_GEMSINVENTORY"_text, 33, "GemTotalProperty", ReadNumber, Kind::Spendable},
    {Animals, "ANIMALS_RESCUED"_text, 0, "*StorageProperty", ReadNumber, Kind::Spendable},
    {HighScore, "CLOUD_CONFLICT_HIGH_SCORE"_text, 0, "Score_Run_Best", ReadNumber},
    {Records, "CLOUD_CONFLICT_RECORDS"_text, 0, "*_Run_Best", ReadRecord},
    {Multiplier, "CLOUD_CONFLICT_LEVELS"_text, 0, "xpAmount", ReadLevel},
    {MissionsCompleted, "CLOUD_CONFLICT_MISSIONS"_text, 0, "MissionsCompleted_Total", ReadNumber},
    {Achievements, "ACHIEVEMENTS"_text, 0, "AchievementState_*", ReadAchievement},
    {Runs, "STATS_NUMBERRUNS"_text, 0, "NumberOfRuns_Total", ReadRuns},
    {Happiness, "CLOUD_CONFLICT_HAPPINESS"_text, 0, "HappinessZone*", ReadNumber},
    {Buildings, "CLOUD_CONFLICT_BUILDINGS"_text, 0, "BuilderSaveData_*", ReadSite},
    {PowerUpDoubleRing, "STORE_RING_RING_TITLE"_text, 7980, "SharedPowerUpCount", ReadPowerUps<DoubleRing>,
     Kind::Spendable},
    {PowerUpFreeRevive, "STORE_FREE_REVIVE_TITLE"_text, 3980, "SharedPowerUpCount", ReadPowerUps<FreeRevive>,
     Kind::Spendable},
    {BoosterSpringBonus, "BOOSTERS_TITLE_SPRING_BOOSTER"_text, 175, "SharedPowerUpCount",
     ReadPowerUps<Booster_SpringBonus>, Kind::Spendable},
    {BoosterEnemyComboBonus, "BOOSTERS_TITLE_COMBO_BOOSTER"_text, 300, "SharedPowerUpCount",
     ReadPowerUps<Booster_EnemyComboBonus>, Kind::Spendable},
    {BoosterRingStreakBonus, "BOOSTERS_TITLE_STREAK_BOOSTER"_text, 225, "SharedPowerUpCount",
     ReadPowerUps<Booster_RingStreakBonus>, Kind::Spendable},
    {BoosterScoreMultiplier, "BOOSTERS_TITLE_SCORE_BOOSTER"_text, 375, "SharedPowerUpCount",
     ReadPowerUps<Booster_ScoreMultiplier>, Kind::Spendable},
    {BoosterGoldenEnemy, "BOOSTERS_TITLE_GOLDEN_GRIZMEK"_text, 400, "SharedPowerUpCount",
     ReadPowerUps<Booster_GoldenEnemy>, Kind::Spendable},
    {OtherPowerUps, "STORE_POWERUPS_TITLE"_text, 0, "SharedPowerUpCount",
     ReadPowerUps<Respawn, HeadStart, SuperHeadStart>, Kind::Spendable},
    {Owed, "CLOUD_CONFLICT_OWED"_text, 0, "Owed *", ReadOwed, Kind::Spendable},
    {CharactersUnlockedCommon, "CLOUD_CONFLICT_HEROES_COMMON"_text, 12000, "CharID_*", ReadUnlocked<Common>},
    {CharactersUnlockedRare, "CLOUD_CONFLICT_HEROES_RARE"_text, 26000, "CharID_*", ReadUnlocked<Rare>},
    {CharactersUnlockedEpic, "CLOUD_CONFLICT_HEROES_EPIC"_text, 40000, "CharID_*", ReadUnlocked<Epic>},
    {CharactersUnlockedLegendary, "CLOUD_CONFLICT_HEROES_LEGENDARY"_text, 60000, "CharID_*", ReadUnlocked<Legendary>},
    {CharacterUpgradeValue, "CLOUD_CONFLICT_UPGRADES"_text, 1, "CharID_*", ReadUpgrades},
    {CharacterCardsCommon, "CARDS_COMMON"_text, 40, "CharID_*", ReadCards<Common>, Kind::Spendable},
    {CharacterCardsRare, "CARDS_RARE"_text, 130, "CharID_*", ReadCards<Rare>, Kind::Spendable},
    {CharacterCardsEpic, "CARDS_EPIC"_text, 400, "CharID_*", ReadCards<Epic>, Kind::Spendable},
    {CharacterCardsLegendary, "CARDS_LEGENDARY"_text, 600, "CharID_*", ReadCards<Legendary>, Kind::Spendable},
};

}

bool Kind::IsIn(std::string_view propertyName) const { return MatchesWildcards(propertyName, properties); }

Items Kind::ReadFrom(const PropertyList& save) const {
    Items items;
    for (const Property& property : save)
        if (IsIn(property.name)) read(property, save, items);
    return items;
}

std::span<const Kind> Kinds() { return kinds; }

}
