#pragma once
#include "core/Engine.h"

// Shows a character on a card.
// Stand-in: there are no portraits.
class CharacterCardImageLoader : public Component {
public:
    void SetCharacterAndRefresh(std::string_view /*characterID*/) {}

    DESCRIBE(CharacterCardImageLoader, Component)
};
