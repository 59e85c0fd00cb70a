#pragma once
#include <string_view>

struct StoreEntry;

// Moves what an entry costs out of the player's wallets and what it gives into them. For StorePurchases, which decides
// when.
namespace StoreGoods {

// How something was paid, for the reports.
struct Receipt {
    std::string_view reason, currency;
    int price = 0, cardsSpent = 0;
};

// Both expect that he has enough. A price of 0 takes nothing.
void TakeCurrency(const StoreEntry& entry, std::string_view reason);
void TakeCards(const StoreEntry& entry);

// Not the parts of a bundle.
void Give(const StoreEntry& entry, int quantity, const Receipt& receipt, bool allowUnlockDialog);

}
