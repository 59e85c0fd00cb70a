#pragma once
#include <string_view>

struct StoreEntry;
struct StoreQuote;

// Moves what an entry costs out of the player's wallets and what it gives into them. For StorePurchases, which decides
// when.
namespace StoreGoods {

// Both expect that the player has enough. A price of 0 takes nothing.
void TakeCurrency(const StoreEntry& entry, const StoreQuote& quote, std::string_view reason);
void TakeCards(const StoreEntry& entry, const StoreQuote& quote);

// Not the parts of a bundle. Reports also tell what was paid.
void Give(const StoreEntry& entry, int quantity, const StoreQuote& paid, std::string_view reason,
          bool allowUnlockDialog);

}
