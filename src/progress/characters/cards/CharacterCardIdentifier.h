#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

ENUMERATION(CardType, Small = 1, Stacked, LargeBasic, LargeFull)

// Names one template of a card.
struct CharacterCardIdentifier {
    auto operator<=>(const CharacterCardIdentifier&) const = default;

    CardType m_cardType = CardType::Small;
    CharacterCardRarity m_rarity = CharacterCardRarity::Common;

    DESCRIBE(CharacterCardIdentifier, void, m_cardType, m_rarity)
};

// So many cards of one character.
struct CardCollection {
    std::string CharacterID;
    int Quantity = 0;
};
