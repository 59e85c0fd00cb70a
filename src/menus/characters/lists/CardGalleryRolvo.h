/*
 * Adds the column layout and two timed tasks to CardRolvo, which owns the models. A click on a
 * card travels from the row's callback through OnCardSelected to the listeners of
 * OnAnyCardSelected.
 */
#pragma once
#include "menus/characters/lists/CardGalleryParameters.h"
#include "menus/characters/lists/CardRolvo.h"

class GalleryRowViewHolder;

// Shows the characters as a grid of cards: first the unlocked ones, then the locked ones. Cards that can be upgraded
// glint from time to time.
class CardGalleryRolvo : public CardRolvo<CardGalleryParameters, RolvoBaseViewHolder> {
public:
    // Highest vertical speed at which the upgrade check may run after a drag. The sheen timer is
    // stricter and needs a speed of exactly 0.
    static constexpr float IdleVelocityTolerance = 10;

    void SetItems(std::span<const std::string> unlockedCharacters, std::span<const std::string> lockedCharacters);
    void ClearAdapter() { ClearData(); }
    void SetFreezeGallery(bool frozen) { SetFrozen(frozen); }
    Listeners<std::string_view>& OnAnyCardSelected() { return m_onAnyCardSelected; }

    void OnEndDrag(const PointerEvent&) override;

protected:
    void OnUpdate() override;
    std::unique_ptr<ItemViewHolder> MakeHolder(int item) override;
    bool CanShow(const ItemViewHolder& holder, int item) const override;
    void BindHolder(ItemViewHolder& holder) override;
    float SizeOnSecondPass(ItemViewHolder& holder) override;

private:
    // Space taken by one card and the gap beside it. Must be above 0, because SetItems divides by
    // it.
    float ColumnWidth() const { return m_parameters.CardRowModelPrefab->Width() + m_parameters.HorizontalItemSpacing; }
    void AddNewCharacterGroupModels(std::span<const std::string> characters, Models& models) const;
    void ForEachRow(void (GalleryRowViewHolder::*operation)());
    void PerformSheening();
    void CheckUpgradesOnIdle();
    void OnCardSelected(std::string_view characterID) { m_onAnyCardSelected(characterID); }

    Listeners<std::string_view> m_onAnyCardSelected;
    // Set by SetItems before it builds the models. Never below 1.
    int m_columnCount = 1;
    float m_sheenTimer = 0;
    // True from the end of a drag until the upgrade check has run.
    bool m_waitingForMovementEnd = false;

    DESCRIBE(CardGalleryRolvo, CardRolvo, m_parameters)
};
