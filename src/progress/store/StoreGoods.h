#pragma once
#include <string_view>

struct StoreEntry;
struct StoreQuote;

// Takes the price of a store entry from the player and gives the player what it contains. Called by StorePurchases.
namespace StoreGoods {

// Takes the price in rings, star rings or gems from the player's wallet. The player must have enough.
void TakeCurrency(const StoreEntry& entry, const StoreQuote& quote, std::string_view reason);
// Takes the price in character cards from the player. The player must have enough.
void TakeCards(const StoreEntry& entry, const StoreQuote& quote);

// Gives what the entry itself contains. If the entry is a bundle of other entries, StorePurchases gives those later.
// `paid` is for analytics.
void Give(const StoreEntry& entry, int quantity, const StoreQuote& paid, std::string_view reason,
          bool allowUnlockDialog);

}
