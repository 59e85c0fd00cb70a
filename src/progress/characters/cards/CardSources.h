#pragma once
#include "common/localisation/Strings.h"

// Tells where the player can get the cards of a character. To add a source, add a row to the table in CardSources.cpp.
namespace CardSources {

bool CharacterObtainable(std::string_view characterID); // true if any source has the character's cards now
// Returns the text that tells the player how to get the cards. {0} is the zone that gives them, {1} the character's
// name.
Strings HintFor(std::string_view characterID);

}
