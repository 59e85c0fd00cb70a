/*
 * Declares a row view holder, a card list and a page component whose methods ignore their
 * arguments and change no state. Where a result is required, they give a fixed neutral one: null,
 * zero or the Common rarity. None of the three classes calls another, so their methods can be
 * called in any order. The two coroutines are the only bodies kept outside the header.
 */
#pragma once
#include "menus/characters/lists/CardGalleryParameters.h"
#include "menus/characters/lists/CardRolvo.h"
#include "menus/characters/lists/GalleryRowViewHolder.h"
#include "progress/characters/Characters.h"

// The developer page for characters and their cards does nothing in this game. These classes only exist so that screens
// can refer to them.

class DebugMenuCharacterRowViewHolder : public GalleryRowViewHolder {
public:
    using GalleryRowViewHolder::GalleryRowViewHolder;

    void UpdateView(const RolvoBaseModel&) override {}
    void SetCardDebugView(CharacterCardFullSized&, bool /*isCharacterSelected*/) {}
    void OnDebugCardSelectedCallback(std::string_view /*characterID*/, int /*itemIndex*/) {}
};

class DebugMenuCharactersRolvo : public CardRolvo<CardGalleryParameters, RolvoBaseViewHolder> {
public:
    void SetItems(std::span<const std::string> /*characterIDs*/) {}
    void ClearAdapter() {}
    void ToggleSelectAll(bool /*isSelected*/) {}
    void RefreshVisibleCards() {}
    void AddNewModels(std::span<const std::string> /*characters*/, int /*columnCount*/, Models&) {}
    void OnAnyCardSelectedCallback(std::string_view /*characterID*/, int /*itemIndex*/) {}
    Routine SetupAfterFrame();

protected:
    void OnCreate() override {}
    void OnUpdate() override {}
    // Returns null for every argument, so callers get no holder from this list; BindHolder and
    // BeforeRecycle are empty to match.
    std::unique_ptr<ItemViewHolder> MakeHolder(int) override { return nullptr; }
    void BindHolder(ItemViewHolder&) override {}
    void BeforeRecycle(ItemViewHolder&) override {}
    float SizeOnSecondPass(ItemViewHolder&) override { return 0; }

    // m_parameters is not declared in this class, so it has to come from the base.
    DESCRIBE(DebugMenuCharactersRolvo, CardRolvo, m_parameters)
};

class DebugMenuCharacters : public Component {
public:
    void Action_UnlockAllCharacters() {}
    void UnlockAllCharacters() {}

    void Action_RewardCardAmount() {}
    void Action_RemoveCardAmount() {}
    void Action_ResetCardAmount() {}
    void Action_MoveAmountByInterval(int /*interval*/) {}
    void RefreshCardAmount() {}

    void Action_SelectAll() {}
    void Action_ResetSelected() {}
    void ResetSelected() {}
    void SelectCharacterCallback(std::string_view /*characterID*/) {}

    void Action_FilterRarity(CharacterCardRarity) {}
    void HighlightFilterButton(std::optional<CharacterCardRarity>) {}

    void BuildRolvo() {}
    void ClearRolvo() {}
    Routine SetupRolvo();

    // The result is null on every call, so callers must test it before use.
    const GameData_Characters* GetGameDataCharacters() const { return nullptr; }
    // Gives Common for any ID, known or not, so the result must not be taken as the real rarity of
    // a card.
    CharacterCardRarity GetCharacterRarity(std::string_view) const { return CharacterCardRarity::Common; }

    DESCRIBE(DebugMenuCharacters, Component, Action_UnlockAllCharacters, Action_RewardCardAmount,
             Action_RemoveCardAmount, Action_ResetCardAmount, Action_MoveAmountByInterval, Action_SelectAll,
             Action_ResetSelected)
};
