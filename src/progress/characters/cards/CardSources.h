#pragma once
#include "common/localisation/Strings.h"

// Where the cards of a character come from. The source file lists the places; a new one is one more line there.
namespace CardSources {

bool CharacterObtainable(std::string_view characterID); // at present
// The text that tells the player how to get the cards. {0} is the zone whose site gives them, {1} the character's name.
Strings HintFor(std::string_view characterID);

}
