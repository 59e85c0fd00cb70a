#pragma once
#include <string_view>

// Tells whether the player can get the cards of a character. To add a source of cards, add a function to `sources` in
// CardSources.cpp.
namespace CardSources {

bool CharacterObtainable(std::string_view characterID); // true if any source has the character's cards now

}
