#pragma once
#include "common/saves/PropertyList.h"
#include "services/server/cloudsave/PropertyStoreComparison.h"

// Tells which values in a save are progress that the player wouldn't want to lose. All other values can be overwritten
// by another device's save without asking.
namespace SavedProgress {

struct Item {
    std::int64_t amount = 0;
    std::int64_t shown = amount;
};
using Items = std::map<std::string, Item, std::less<>>;

struct Kind {
    enum Trait {
        Lasting,  // never decreases, such as the player's level
        Spendable // amount that the player can use up, such as rings; the EarningsLedger records how much was used
    };

    bool IsIn(std::string_view propertyName) const;
    Items ReadFrom(const PropertyList& save) const;

    PropertyStoreComparison::PropertyComparisonType type;
    Strings name; // shown to the player
    // What one item is worth in gold rings. Used to recommend the more valuable of two saves.
    int goldRingValue;
    std::string_view properties; // property names in the save; * stands for any text
    // Reads one property and adds its contents to `items`. Must give each item of a Spendable kind a unique name, under
    // which the EarningsLedger records the spending.
    void (*read)(const PropertyList::Property& property, const PropertyList& save, Items& items);
    Trait trait = Lasting;
};

std::span<const Kind> Kinds();

}
