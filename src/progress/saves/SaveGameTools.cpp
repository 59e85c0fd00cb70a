#include "progress/saves/SaveGameTools.h"
#include "common/saves/PropertyStore.h"
#include "core/json/JSONRecord.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/Characters.h"
#include "progress/levels/XpSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreContent.h"
#include "progress/zones/HappinessSystem.h"
#include "services/platform/plugins/NQPlugin.h"
#include "services/server/cloudsave/CloudSave.h"
#include "services/tuning/CharacterSections.h"

namespace {

using Quantity = PropertyStoreComparison::PropertyComparisonType;
using enum Quantity;

// In the order in which they are listed. What is worth nothing is still shown to the player.
constexpr struct {
    Quantity quantity;
    int goldRings;
} unitValues[] = {
    {GoldRings, 1},
    {Prismors, 200},
    {Gems, 33},
    {HighScore, 0},
    {Multiplier, 0},
    {MissionsCompleted, 0},
    {Runs, 0},
    {Happiness, 0},
    {PowerUpDoubleRing, 7980},
    {PowerUpFreeRevive, 3980},
    {BoosterSpringBonus, 175},
    {BoosterEnemyComboBonus, 300},
    {BoosterRingStreakBonus, 225},
    {BoosterScoreMultiplier, 375},
    {BoosterGoldenEnemy, 400},
    {CharactersUnlockedCommon, 12000},
    {CharactersUnlockedRare, 26000},
    {CharactersUnlockedEpic, 40000},
    {CharactersUnlockedLegendary, 60000},
    {CharacterUpgradeValue, 1},
    {CharacterCardsCommon, 40},
    {CharacterCardsRare, 130},
    {CharacterCardsEpic, 400},
    {CharacterCardsLegendary, 600},
};

constexpr std::pair<std::string_view, Quantity> counters[] = {
    {"Banked Rings Total", GoldRings},
    {"Star Rings Total", Prismors},
    {"GemTotalProperty", Gems},
    {"ScoreTotal", HighScore},
    {"MissionsCompleted_Total", MissionsCompleted},
    {"NumberOfRuns_Total", Runs},
};

constexpr std::pair<PowerUpType, Quantity> sharedPowerUps[] = {
    {PowerUpType::DoubleRing, PowerUpDoubleRing},
    {PowerUpType::FreeRevive, PowerUpFreeRevive},
    {PowerUpType::Booster_SpringBonus, BoosterSpringBonus},
    {PowerUpType::Booster_EnemyComboBonus, BoosterEnemyComboBonus},
    {PowerUpType::Booster_RingStreakBonus, BoosterRingStreakBonus},
    {PowerUpType::Booster_ScoreMultiplier, BoosterScoreMultiplier},
    {PowerUpType::Booster_GoldenEnemy, BoosterGoldenEnemy},
};

constexpr struct RarityQuantities {
    CharacterCardRarity rarity;
    Quantity unlocked, cards;
} rarities[] = {
    {CharacterCardRarity::Common, CharactersUnlockedCommon, CharacterCardsCommon},
    {CharacterCardRarity::Rare, CharactersUnlockedRare, CharacterCardsRare},
    {CharacterCardRarity::Epic, CharactersUnlockedEpic, CharacterCardsEpic},
    {CharacterCardRarity::Legendary, CharactersUnlockedLegendary, CharacterCardsLegendary},
};

const RarityQuantities* QuantitiesOf(CharacterCardRarity rarity) {
    const auto found = std::ranges::find(rarities, rarity, &RarityQuantities::rarity);
    return found == std::end(rarities) ? nullptr : found;
}

// How much one save has of everything.
using Tally = std::map<Quantity, std::int64_t>;

int NumberIn(const std::string& text) { return ParseNumber<int>(text).value_or(0); }

std::int64_t PriceInGoldRings(const StoreEntry::Cost& cost, CharacterCardRarity rarity) {
    const std::int64_t cards = SaveGameTools::GetGoldRingValueForCharacterCards(cost.m_playerCharacterCardCost, rarity);
    switch (cost.m_payment) {
    case PaymentMethod::Rings: return cards + SaveGameTools::GetGoldRingValue(cost.m_playerCost, GoldRings);
    case PaymentMethod::StarRings: return cards + SaveGameTools::GetGoldRingValue(cost.m_playerCost, Prismors);
    case PaymentMethod::Gems: return cards + SaveGameTools::GetGoldRingValue(cost.m_playerCost, Gems);
    default: return cards;
    }
}

// What the store asks for all steps up to the power-up's level.
std::int64_t UpgradeValue(const CharacterSaveData& record, PowerUpType type, CharacterCardRarity rarity) {
    const auto stock = StoreContent::StockList();
    const auto upgrade = std::ranges::find_if(stock, [&](const StoreEntry* entry) {
        return entry->m_character == record.CharacterID && entry->m_type == StoreEntryType::Upgrade &&
               entry->m_powerUpType == type;
    });
    if (upgrade == stock.end()) return 0;
    std::int64_t value = 0;
    for (const StoreEntry::Cost& step :
         (*upgrade)->m_cost | std::views::take(std::max(record.GetPowerUpLevel(type), 0)))
        value += PriceInGoldRings(step, rarity);
    return value;
}

void AddCharacter(Tally& tally, const std::string& id, const SaveGameTools::RetrieveProperty& save) {
    const std::optional<std::string> property = CharacterSaveDataManager::GetPropertyStoreIDForCharacterID(id);
    const RarityQuantities* quantities = QuantitiesOf(Characters::RarityOf(id));
    if (!property || !quantities) return;

    // A save has no record of a character as it comes, so it loses nothing by that.
    CharacterSaveData record =
        CharacterSaveDataManager::GetCharacterSaveDataFromJSON(save(*property)).value_or(CharacterSaveData());
    record.CharacterID = id;
    tally[quantities->cards] += record.GetCardsCollected();
    tally[quantities->unlocked] += CharacterSaveDataManager::ForcedUnlockState(id).value_or(record.GetUnlockState());
    for (const PowerUpType type : PowerUpsInventory::UpgradeablePowerUps)
        tally[CharacterUpgradeValue] += UpgradeValue(record, type, quantities->rarity);
}

Tally TallyOf(const SaveGameTools::RetrieveProperty& save) {
    Tally tally;
    for (const auto& [property, quantity] : counters) tally[quantity] = NumberIn(save(property));
    for (int zone = 0; zone < int(TrackZone::Deprecated1); ++zone)
        tally[Happiness] += NumberIn(save(HappinessSystem::HappinessProperty(zone)));
    if (XpSystem::NotNull()) tally[Multiplier] = XpSystem::GetLevelFromXPAmount(NumberIn(save("xpAmount")));
    if (const auto counts = JSONRecord::Read<PowerUpValues>(save(PowerUpsInventory::SharedPowerUpsSaveData)))
        for (const auto& [type, quantity] : sharedPowerUps) tally[quantity] = counts->GetPowerUpValue(type);
    for (const std::string& id : Characters::Tuning().CharacterIDs()) AddCharacter(tally, id, save);
    return tally;
}

}

PropertyStoreComparison SaveGameTools::CompareActiveVsCloudProperties(const CloudSave& cloud) {
    return ComparePropertyStores(
        [](std::string_view name) { return PropertyStore::GetActiveProperties().GetString(name); },
        [&](std::string_view name) { return cloud.GetCloudProperty(name); });
}

PropertyStoreComparison SaveGameTools::ComparePropertyStores(const RetrieveProperty& source1,
                                                             const RetrieveProperty& source2) {
    Tally tally1 = TallyOf(source1), tally2 = TallyOf(source2);
    PropertyStoreComparison comparison;
    std::int64_t total1 = 0, total2 = 0;
    for (const auto& [quantity, goldRings] : unitValues) {
        const std::int64_t lead = tally1[quantity] - tally2[quantity];
        if (lead == 0) continue;
        const PropertyStoreComparison::PropertyComparison benefit{quantity, std::abs(lead), std::abs(lead) * goldRings};
        (lead > 0 ? comparison.benefitsSource1 : comparison.benefitsSource2).push_back(benefit);
        (lead > 0 ? total1 : total2) += benefit.goldRingValue;
    }
    const bool oneLacksNothing = comparison.benefitsSource1.empty() || comparison.benefitsSource2.empty();
    const bool firstWins = oneLacksNothing ? comparison.benefitsSource2.empty() : total1 >= total2;
    comparison.autoResolveRecommendedSource = oneLacksNothing;
    comparison.recommendedSource = firstWins ? PropertyStoreComparison::RecommendedSource::Source1
                                             : PropertyStoreComparison::RecommendedSource::Source2;
    return comparison;
}

std::int64_t SaveGameTools::GetGoldRingValue(std::int64_t value, PropertyComparisonType type) {
    for (const auto& [quantity, goldRings] : unitValues)
        if (quantity == type) return value * goldRings;
    return 0;
}

std::int64_t SaveGameTools::GetGoldRingValueForCharacterCards(std::int64_t count, CharacterCardRarity rarity) {
    const RarityQuantities* quantities = QuantitiesOf(rarity);
    return quantities ? GetGoldRingValue(count, quantities->cards) : 0;
}

void SaveGameTools::CopySaveGameToClipboard() { NQPlugin::CopyToClipboard(PropertyStore::GetSaveContentsString()); }

std::string SaveGameTools::PrintPropertiesToDevice() {
    return DumpListToString(PropertyStore::GetActiveProperties().properties);
}

std::string SaveGameTools::DumpListToString(const PropertyList& properties) {
    std::string lines;
    for (const PropertyList::Property& property : properties)
        lines += fmt::format("{} : {}\n", property.name, property.value);
    return lines;
}
