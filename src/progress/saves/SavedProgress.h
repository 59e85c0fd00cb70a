#pragma once
#include "common/saves/PropertyList.h"
#include "services/server/cloudsave/PropertyStoreComparison.h"

// All that a save holds and a player would miss: one table with a row for each kind, in the order in which the dialogs
// list them. A new saved value needs a row, or another device's save may replace it without a question.
namespace SavedProgress {

struct Item {
    std::int64_t amount = 0;
    std::int64_t shown = amount; // what the dialogs count, if not the amount
};
using Items = std::map<std::string, Item, std::less<>>;

struct Kind {
    enum Trait {
        Lasting,  // it only grows
        Spendable // the EarningsLedger notes what is spent
    };

    bool IsIn(std::string_view propertyName) const;
    Items ReadFrom(const PropertyList& save) const;

    PropertyStoreComparison::PropertyComparisonType type;
    Strings name;                // in the dialogs
    int goldRingValue;           // of a single one; decides which save is recommended
    std::string_view properties; // their names in the save; a * stands for any text
    // Adds the items of one such property. The EarningsLedger finds items by their names, so those of Spendable kinds
    // must be unique.
    void (*read)(const PropertyList::Property& property, const PropertyList& save, Items& items);
    Trait trait = Lasting;
};

std::span<const Kind> Kinds();

}
