#pragma once

struct StoreEntry;

// Sorts the card offers of live events. Offers for all players come first, offers that unlock a character last.
struct StoreCardsOfferSorting {
    bool operator()(const StoreEntry* first, const StoreEntry* second) const;
};
