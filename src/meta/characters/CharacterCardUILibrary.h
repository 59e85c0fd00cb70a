#pragma once
#include <string>

// What the views of character cards share.
// Stand-in: only the record of a stack of cards.
namespace CharacterCardUILibrary {

struct CardCollection {
    std::string CharacterID;
    int Quantity = 0;
};

}
