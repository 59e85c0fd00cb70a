#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "core/Engine.h"

// Base of the items in a card list. The exact class of an item decides which view holder shows it.
struct RolvoBaseModel {
    using Type = std::string_view;

    virtual ~RolvoBaseModel() = default;
    virtual Type CachedType() const = 0;
};

template <class Model> struct RolvoModel : RolvoBaseModel {
    static constexpr Type ModelType() { return CppName<Model>(); }
    Type CachedType() const override { return ModelType(); }
};

// The list item that separates the cards of a live event from all other cards in the summary of a run.
struct EmptyModel : RolvoModel<EmptyModel> {};

struct TitleModel : RolvoModel<TitleModel> {
    std::string TitleText;
    bool ShowDivider = false;
};

struct CharacterCardModel : RolvoModel<CharacterCardModel> {
    std::string CharacterID = "Zolt";
    CharacterCardRarity Rarity = CharacterCardRarity::Common;
    int AmountCollected = 0;
    bool IsPendingUnlock = false; // the character is locked, but there are enough cards to unlock it
};

// One row of characters in the gallery.
struct CharacterGroupModel : RolvoModel<CharacterGroupModel> {
    std::vector<std::string> StoredCharacters;
};

// One row of the developers' character list. Holds several characters: their ids, and whether each is selected.
struct SelectableCharacterGroupModel : RolvoModel<SelectableCharacterGroupModel> {
    std::vector<std::pair<std::string, bool>> StoredCharacters;
};

// One column of cards in the summary of a run, from top to bottom.
struct CharacterCardGroupModel : RolvoModel<CharacterCardGroupModel> {
    std::vector<CharacterCardModel> CardsWithAmount;
};
