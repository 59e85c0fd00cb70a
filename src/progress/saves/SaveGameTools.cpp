#include "progress/saves/SaveGameTools.h"
#include "common/saves/PropertyStore.h"
#include "core/json/JSONRecord.h"
#include "progress/characters/CharacterSaveDataManager.h"
#include "progress/characters/Characters.h"
#include "progress/levels/XpSystem.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/store/StoreContent.h"
#include "services/platform/plugins/NQPlugin.h"
#include "services/server/cloudsave/CloudSave.h"
#include "services/tuning/CharacterSections.h"

REGISTER_TYPE(SaveGameTools);

namespace {

using Quantity = PropertyStoreComparison::PropertyComparisonType;
using enum Quantity;
using Source = PropertyStoreComparison::RecommendedSource;

// What one unit of each quantity is worth, in the order in which the dialogs list them.
constexpr std::pair<Quantity, int> goldRingValues[] = {
    {GoldRings, 1},
    {Prismors, 200},
    {Gems, 33},
    {HighScore, 0},
    {Multiplier, 0},
    {MissionsCompleted, 0},
    {BoosterSpringBonus, 175},
    {BoosterEnemyComboBonus, 300},
    {BoosterRingStreakBonus, 225},
    {BoosterScoreMultiplier, 375},
    {BoosterGoldenEnemy, 400},
    {PowerUpFreeRevive, 3980},
    {PowerUpDoubleRing, 7980},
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
    {"MissionsCompleted_Total", MissionsCompleted},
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

// How much one save has of each quantity.
using Tally = std::map<Quantity, std::int64_t>;

std::int64_t PriceInGoldRings(const StoreEntry::Cost& cost, CharacterCardRarity rarity) {
    const std::int64_t cards = SaveGameTools::GetGoldRingValueForCharacterCards(cost.m_playerCharacterCardCost, rarity);
    switch (cost.m_payment) {
    case PaymentMethod::Rings: return cards + SaveGameTools::GetGoldRingValue(cost.m_playerCost, GoldRings);
    case PaymentMethod::StarRings: return cards + SaveGameTools::GetGoldRingValue(cost.m_playerCost, Prismors);
    case PaymentMethod::Gems: return cards + SaveGameTools::GetGoldRingValue(cost.m_playerCost, Gems);
    default: return cards;
    }
}

// Returns the store's price for all levels of the power-up, including the character's starting level.
std::int64_t UpgradeValue(const CharacterSaveData& character, PowerUpType type) {
    const auto stock = StoreContent::StockList();
    const auto upgrade = std::ranges::find_if(stock, [&](const StoreEntry* entry) {
        return entry->m_character == character.CharacterID && entry->m_type == StoreEntryType::Upgrade &&
               entry->m_powerUpType == type;
    });
    if (upgrade == stock.end()) return 0;
    std::int64_t value = 0;
    for (const StoreEntry::Cost& step :
         (*upgrade)->m_cost | std::views::take(std::max(character.GetPowerUpLevel(type), 0)))
        value += PriceInGoldRings(step, Characters::RarityOf(character.CharacterID));
    return value;
}

void AddCharacter(Tally& tally, const std::string& id, const ActiveProperties& save) {
    const std::string property = CharacterSaveDataManager::GetPropertyStoreIDForCharacterID(id).value_or("");
    auto record = CharacterSaveDataManager::GetCharacterSaveDataFromJSON(save.GetString(property));
    const RarityQuantities* quantities = QuantitiesOf(Characters::RarityOf(id));
    if (!record || !quantities) return;

    record->CharacterID = id;
    tally[quantities->unlocked] += record->GetUnlockState();
    tally[quantities->cards] += record->GetCardsCollected();
    for (const PowerUpType type : PowerUpsInventory::UpgradeablePowerUps)
        tally[CharacterUpgradeValue] += UpgradeValue(*record, type);
}

Tally TallyOf(const PropertyList& properties) {
    const ActiveProperties save{.properties = properties};
    Tally tally;
    for (const auto& [property, quantity] : counters) tally[quantity] = save.GetInt(property);
    // The score of all runs outgrows an int.
    tally[HighScore] = std::max<std::int64_t>(save.GetLong("ScoreTotal"), 0);
    if (XpSystem::NotNull()) tally[Multiplier] = XpSystem::GetLevelFromXPAmount(save.GetInt("xpAmount"));
    if (const auto counts = JSONRecord::Read<PowerUpValues>(save.GetString(PowerUpsInventory::SharedPowerUpsSaveData)))
        for (const auto& [type, quantity] : sharedPowerUps) tally[quantity] = counts->GetPowerUpValue(type);
    for (const std::string& id : Characters::Tuning().CharacterIDs()) AddCharacter(tally, id, save);
    return tally;
}

}

PropertyStoreComparison SaveGameTools::CompareActiveVsCloudProperties(const CloudSave& cloud) {
    return ComparePropertyStores(PropertyStore::GetActiveProperties().properties, cloud.CloudProperties());
}

PropertyStoreComparison SaveGameTools::ComparePropertyStores(const PropertyList& source1, const PropertyList& source2) {
    Tally tally1 = TallyOf(source1), tally2 = TallyOf(source2);
    PropertyStoreComparison comparison;
    std::int64_t total1 = 0, total2 = 0;
    for (const auto& [quantity, goldRings] : goldRingValues) {
        const std::int64_t lead = tally1[quantity] - tally2[quantity], value = std::abs(lead) * goldRings;
        if (lead == 0) continue;
        (lead > 0 ? comparison.benefitsSource1 : comparison.benefitsSource2)
            .push_back({quantity, std::abs(lead), value});
        (lead > 0 ? total1 : total2) += value;
    }
    comparison.recommendedSource = total1 >= total2 ? Source::Source1 : Source::Source2;
    comparison.autoResolveRecommendedSource = total1 == total2 || total1 == 0 || total2 == 0;
    return comparison;
}

std::int64_t SaveGameTools::GetGoldRingValue(std::int64_t value, PropertyComparisonType type) {
    const auto found = std::ranges::find(goldRingValues, type, &std::pair<Quantity, int>::first);
    return found == std::end(goldRingValues) ? 0 : value * found->second;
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
