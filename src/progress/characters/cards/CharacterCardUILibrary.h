#pragma once
#include "progress/characters/Characters.h"
#include "progress/characters/cards/CharacterCardIdentifier.h"

class CardUIPool;
class CharacterCardImageLoader;

// Hands the CharacterCardUISystem the templates of all cards, their pools, and how each character stands on them. Lives
// in the interface scene.
class CharacterCardUILibrary : public Component {
public:
    using CardType = ::CardType;
    using CardCollection = ::CardCollection;

protected:
    void OnCreate() override;

private:
    Routine SetupPools();

    std::vector<Ref<CharacterCardImageLoader>> m_cards; // each names its own kind
    std::vector<CharacterImageOffset> m_cardOffsets;
    std::vector<Ref<CardUIPool>> m_cardPools;

    DESCRIBE(CharacterCardUILibrary, Component, m_cards, m_cardOffsets, m_cardPools)
};
