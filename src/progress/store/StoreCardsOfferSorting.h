#pragma once

struct StoreEntry;

// The order of the card offers of live events: those for everybody before those with conditions, of which those that
// unlock come last; then special offers first, then the cheaper, then the rarer. What offers no cards follows them all.
struct StoreCardsOfferSorting {
    bool operator()(const StoreEntry* first, const StoreEntry* second) const;
};
