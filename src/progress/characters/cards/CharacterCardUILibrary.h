#pragma once
#include "progress/characters/Characters.h"
#include "progress/characters/cards/CharacterCardIdentifier.h"

class CardUIPool;
class CharacterCardImageLoader;

// Gives the CharacterCardUISystem the pools of all cards, the card objects that it clones, and the position of each
// character's portrait. Lives in the interface scene.
class CharacterCardUILibrary : public Component {
public:
    using CardType = ::CardType;
    using CardCollection = ::CardCollection;

protected:
    void OnCreate() override;

private:
    Routine SetupPools();

    // Objects that are cloned to create cards, one for each CharacterCardIdentifier.
    std::vector<Ref<CharacterCardImageLoader>> m_cards;
    std::vector<CharacterImageOffset> m_cardOffsets;
    std::vector<Ref<CardUIPool>> m_cardPools;

    DESCRIBE(CharacterCardUILibrary, Component, m_cards, m_cardOffsets, m_cardPools)
};
