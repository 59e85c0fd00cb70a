#pragma once
#include <string_view>

// Where the cards of a character come from. The source file lists the places; a new one is one more line there.
namespace CardSources {

bool CharacterObtainable(std::string_view characterID); // at present

}
