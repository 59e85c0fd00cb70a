#include "progress/saves/SaveGameTools.h"
#include "common/saves/PropertyStore.h"
#include "progress/saves/EarningsLedger.h"
#include "progress/saves/SavedProgress.h"
#include "services/platform/plugins/NQPlugin.h"
#include "services/server/cloudsave/CloudSave.h"

namespace {

using Quantity = PropertyStoreComparison::PropertyComparisonType;
using SavedProgress::Item, SavedProgress::Items, SavedProgress::Kind;

constexpr std::pair<CharacterCardRarity, Quantity> cards[] = {
    {CharacterCardRarity::Common, Quantity::CharacterCardsCommon},
    {CharacterCardRarity::Rare, Quantity::CharacterCardsRare},
    {CharacterCardRarity::Epic, Quantity::CharacterCardsEpic},
    {CharacterCardRarity::Legendary, Quantity::CharacterCardsLegendary},
};

// One of two compared saves: its items of one kind, such as gems, and everything that the player has spent.
struct Side {
    const Items items;
    const EarningsLedger::Record& ledger;
};

// Compares one kind of progress, such as gems, in two saves. If `side` has more than `other`, adds the difference to
// `benefits`. Returns true if the player has earned more in `side`, even if the earnings are already spent.
bool AddBenefit(std::vector<PropertyStoreComparison::PropertyComparison>& benefits, const Kind& kind, const Side& side,
                const Side& other) {
    std::int64_t difference = 0;
    bool isEarned = false;
    for (const auto& [name, item] : side.items) {
        const auto found = other.items.find(name);
        const Item otherItem = found == other.items.end() ? Item() : found->second;
        const std::int64_t lead = item.amount - otherItem.amount;
        if (lead <= 0) continue;
        difference += std::max<std::int64_t>(item.shown - otherItem.shown, 1);
        isEarned |= kind.trait == Kind::Lasting || lead + side.ledger.SpentOf(name) > other.ledger.SpentOf(name);
    }
    if (difference > 0) benefits.push_back({kind.type, kind.name, difference, difference * kind.goldRingValue});
    return isEarned;
}

}

PropertyStoreComparison SaveGameTools::CompareActiveVsCloudProperties(const CloudSave& cloud) {
    return ComparePropertyStores(PropertyStore::GetActiveProperties().properties, cloud.CloudProperties());
}

PropertyStoreComparison SaveGameTools::ComparePropertyStores(const PropertyList& source1, const PropertyList& source2) {
    const auto ledger1 = EarningsLedger::Record::Of(source1), ledger2 = EarningsLedger::Record::Of(source2);
    PropertyStoreComparison comparison;
    for (const Kind& kind : SavedProgress::Kinds()) {
        const Side side1{kind.ReadFrom(source1), ledger1}, side2{kind.ReadFrom(source2), ledger2};
        comparison.hasOwnSource1 |= AddBenefit(comparison.benefitsSource1, kind, side1, side2);
        comparison.hasOwnSource2 |= AddBenefit(comparison.benefitsSource2, kind, side2, side1);
    }
    comparison.Recommend();
    return comparison;
}

std::int64_t SaveGameTools::GetGoldRingValue(std::int64_t value, PropertyComparisonType type) {
    const auto kind = std::ranges::find(SavedProgress::Kinds(), type, &Kind::type);
    return kind == SavedProgress::Kinds().end() ? 0 : value * kind->goldRingValue;
}

std::int64_t SaveGameTools::GetGoldRingValueForCharacterCards(std::int64_t count, CharacterCardRarity rarity) {
    const auto kind = std::ranges::find(cards, rarity, &std::pair<CharacterCardRarity, Quantity>::first);
    return kind == std::end(cards) ? 0 : GetGoldRingValue(count, kind->second);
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
