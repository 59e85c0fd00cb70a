#pragma once
#include "common/ui/effects/QVUIEffectManager.h"
#include "menus/characters/lists/CardCarouselViewHolder.h"
#include "menus/characters/lists/CardRolvo.h"

struct CardCarouselParameters : ListViewParameters {
    Ref<Rectangle> TemplateSpace;
    float SingleCardScrollDuration = 0.15f;
    // How far a card is moved to the right, and its scale. Both depend on the card's vertical position in the viewport
    // (0 to 1).
    Curve WheelCurvature, WheelScale = Curve::Constant(0, 1, 1);
    bool FlipCurve = false;
    Ref<Rectangle> Shade; // drawn directly behind the focused card; must have the same parent as the cards
    QVAudioTypes SoundEffect = QVAudioTypes::None;

    DESCRIBE(CardCarouselParameters, ListViewParameters, TemplateSpace, SingleCardScrollDuration, WheelCurvature,
             WheelScale, FlipCurve, Shade, SoundEffect)
};

// Shows the characters as a column of large cards, bent like the rim of a wheel. The card in the middle has the focus.
class CardCarouselRolvo : public CardRolvo<CardCarouselParameters, CardCarouselViewHolder> {
public:
    // Initialises the carousel in the next frame, with the given character in focus. Does nothing if the list is empty.
    void StartCarousel(std::span<const std::string> characterIDs, std::string initialCharacterID);
    bool IsInitialised() const { return m_isInitialised; }
    void ClearAdapter();

    Ref<CharacterCardFullSized> FocusedCard() const; // may be null
    Listeners<CharacterCardFullSized&>& OnCardFocused() { return m_onCardFocused; }
    void RefreshVisibleCards(bool checkUpgrades);

    // Does nothing if the character isn't in the list.
    void ScrollToCard(std::string_view characterID, bool instant);
    void ScrollToIndex(int itemIndex, bool instant);
    void Action_MoveUp() { ScrollToIndex(m_focusedIndex - 1, /*instant=*/false); }
    void Action_MoveDown() { ScrollToIndex(m_focusedIndex + 1, /*instant=*/false); }
    bool CanMoveUp() const { return m_focusedIndex > 0; }
    bool CanMoveDown() const { return m_focusedIndex < ItemCount() - 1; }
    void SetCarouselFrozen(bool frozen) { SetFrozen(frozen); }
    void CancelMovement() { StopMovement(); }

protected:
    std::unique_ptr<ItemViewHolder> MakeHolder(int item) override;
    void CollectItemSizes(std::span<float> sizes) override;
    void OnScrollPositionChanged() override;

private:
    void SetItems(std::span<const std::string> characterIDs);
    Routine SetupAfterFrame(std::string initialCharacterID);
    void OnCardClicked(std::string_view characterID);
    void FocusOnCentreCard();
    void OffsetObjectsAlongCurve();
    void RefreshOrderedObjects();

    Listeners<CharacterCardFullSized&> m_onCardFocused;
    Ref<Running> m_setupCoroutine;
    bool m_isInitialised = false;
    int m_focusedIndex = -1;
    Ref<CharacterCardFullSized> m_focusedCard;
    std::pair<int, int> m_orderedItems{-1, -1}; // the drawing order is up to date for this range of visible items

    DESCRIBE(CardCarouselRolvo, CardRolvo, m_parameters, Action_MoveUp, Action_MoveDown, CanMoveUp, CanMoveDown)
};
