#pragma once
#include "common/saves/PropertyList.h"
#include "services/server/cloudsave/PropertyStoreComparison.h"

// All that a save holds and a player would miss: one table with a row for each kind, in the order in which the dialogs
// list them. A new saved value needs a row, or another device's save may replace it without a question.
namespace SavedProgress {

struct Item {
    std::int64_t amount = 0;
    std::int64_t shown = amount; // where the player is shown another measure of it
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
    int goldRingValue;           // of one
    std::string_view properties; // their names in the save; a * stands for any text
    // Of one such property. No two kinds that can be spent may have items of one name.
    void (*read)(const PropertyList::Property& property, const PropertyList& save, Items& items);
    Trait trait = Lasting;
};

std::span<const Kind> Kinds();

}
