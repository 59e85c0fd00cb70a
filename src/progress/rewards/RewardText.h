#pragma once
#include <string>

struct StoreEntry;

// Texts in the player's language that name a reward and its amount. Empty if there is no text for a kind of reward.
namespace RewardText {

// Returns the reward's name and amount for the rewards dialog. `quantity` is how many times the player gets the entry
// or, for cards, the number of cards.
std::string OfGift(const StoreEntry& entry, int quantity);
// Returns the prize's name and amount for the dialogs of the prize wheel. Empty if the prize is character cards.
std::string OfWheelPrize(const StoreEntry& entry, int quantity);

// For a currency, the title may contain the amount.
std::string Title(const StoreEntry& entry);
// Returns how many rings, gems or star rings the entry normally gives. Sales don't change this amount.
int BaseCurrencyAmount(const StoreEntry& entry);

}
