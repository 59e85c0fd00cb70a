/*
 * Ties one list item to at most one card at a time. UpdateView loads the card for a
 * CharacterCardModel, and UnloadView hands it back.
 */
#pragma once
#include "menus/characters/lists/RolvoBaseViewHolder.h"

class CharacterCardFullSized;

// Shows one card of the carousel on the character screen.
class CardCarouselViewHolder : public RolvoBaseViewHolder {
public:
    explicit CardCarouselViewHolder(Callback<void(std::string_view characterID)> onClick)
        : m_onClickCallback(onClick) {}

    Ref<CharacterCardFullSized> LoadedCard() const; // may be null
    void RefreshCard(bool checkUpgrades);

    RolvoBaseModel::Type ExpectedModelType() const override { return CharacterCardModel::ModelType(); }
    void UpdateView(const RolvoBaseModel& model) override;
    void UnloadView() override;

private:
    // Kept for as long as the holder exists, because each newly loaded card gets it again.
    Callback<void(std::string_view)> m_onClickCallback;
    Ref<CharacterCardFullSized> m_loadedCard;
};
