#pragma once
#include <string_view>

// Tells where the player can get the cards of a character. To add a source, add a row to the table in CardSources.cpp.
namespace CardSources {

bool CharacterObtainable(std::string_view characterID); // true if any source has the character's cards now

}
