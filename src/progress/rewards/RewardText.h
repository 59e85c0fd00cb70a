#pragma once
#include <string>

struct StoreEntry;

// The line that names a prize and its amount, in the player's language. Empty for a kind of entry that has none.
namespace RewardText {

// As the rewards dialog puts it. The quantity of cards is their number.
std::string OfGift(const StoreEntry& entry, int quantity);
// As the wheel's dialogs put it, which tell of no cards.
std::string OfWheelPrize(const StoreEntry& entry, int quantity);

// Its own title; that of a currency may have a place for the amount.
std::string Title(const StoreEntry& entry);
// Its rings, else its gems, else its star rings, without any sale.
int BaseCurrencyAmount(const StoreEntry& entry);

}
