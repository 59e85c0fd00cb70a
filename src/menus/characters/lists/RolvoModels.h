#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

// The items of the card lists. Their exact class decides which holder shows them.
struct RolvoBaseModel {
    using Type = std::string_view;

    virtual ~RolvoBaseModel() = default;
    virtual Type CachedType() const = 0;
};

template <class Model> struct RolvoModel : RolvoBaseModel {
    static constexpr Type ModelType() { return CppName<Model>(); }
    Type CachedType() const override { return ModelType(); }
};

// The gap between the regular cards of a run and those of an event.
struct EmptyModel : RolvoModel<EmptyModel> {};

struct TitleModel : RolvoModel<TitleModel> {
    std::string TitleText;
    bool ShowDivider = false;
};

struct CharacterCardModel : RolvoModel<CharacterCardModel> {
    std::string CharacterID = "Zolt";
    CharacterCardRarity Rarity = CharacterCardRarity::Common;
    int AmountCollected = 0;
    bool IsPendingUnlock = false; // he is locked, and there are enough of his cards
};

// A row of the gallery.
struct CharacterGroupModel : RolvoModel<CharacterGroupModel> {
    std::vector<std::string> StoredCharacters;
};

// A row of the developer's list: each character, and whether it is selected.
struct SelectableCharacterGroupModel : RolvoModel<SelectableCharacterGroupModel> {
    std::vector<std::pair<std::string, bool>> StoredCharacters;
};

// A column of the run summary, from the top.
struct CharacterCardGroupModel : RolvoModel<CharacterCardGroupModel> {
    std::vector<CharacterCardModel> CardsWithAmount;
};
