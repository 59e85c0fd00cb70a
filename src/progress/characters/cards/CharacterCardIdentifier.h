#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "core/Engine.h"

ENUMERATION(CardType, Small = 1, Stacked, LargeBasic, LargeFull)

// The kind of a character card: its layout and its rarity.
struct CharacterCardIdentifier {
    auto operator<=>(const CharacterCardIdentifier&) const = default;

    CardType m_cardType = CardType::Small;
    CharacterCardRarity m_rarity = CharacterCardRarity::Common;

    DESCRIBE(CharacterCardIdentifier, void, m_cardType, m_rarity)
};

// A number of cards of one character.
struct CardCollection {
    std::string CharacterID;
    int Quantity = 0;
};
