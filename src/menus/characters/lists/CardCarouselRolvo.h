#pragma once
#include "common/ui/effects/QVUIEffectManager.h"
#include "menus/characters/lists/CardCarouselViewHolder.h"
#include "menus/characters/lists/CardRolvo.h"

struct CardCarouselParameters : ListViewParameters {
    Ref<Rectangle> TemplateSpace;
    float SingleCardScrollDuration = 0.15f;
    // Both over a card's place in the viewport, from 0 to 1: how far it is pushed to the right; its size.
    Curve WheelCurvature, WheelScale = Curve::Constant(0, 1, 1);
    bool FlipCurve = false;
    Ref<Rectangle> Shade; // a child of the content; it lies right behind the card in focus
    QVAudioTypes SoundEffect = QVAudioTypes::None;

    DESCRIBE(CardCarouselParameters, ListViewParameters, TemplateSpace, SingleCardScrollDuration, WheelCurvature,
             WheelScale, FlipCurve, Shade, SoundEffect)
};

// The characters as a column of large cards that bends like the rim of a wheel. The card nearest the middle is in focus
// and lies on top; a tap brings any other there.
class CardCarouselRolvo : public CardRolvo<CardCarouselParameters, CardCarouselViewHolder> {
public:
    // It is initialised a frame later, with that character in focus. An empty list does nothing.
    void StartCarousel(std::span<const std::string> characterIDs, std::string initialCharacterID);
    bool IsInitialised() const { return m_isInitialised; }
    void ClearAdapter();

    Ref<CharacterCardFullSized> FocusedCard() const; // may be none
    Listeners<CharacterCardFullSized&>& OnCardFocused() { return m_onCardFocused; }
    Listeners<>& OnFocusedCardTapped() { return m_onFocusedCardTapped; }
    void RefreshVisibleCards(bool checkUpgrades);

    // What is not in the list does nothing.
    void ScrollToCard(std::string_view characterID, bool instant);
    void ScrollToIndex(int itemIndex, bool instant);
    void Action_MoveUp() { ScrollToIndex(m_focusedIndex - 1, /*instant=*/false); }
    void Action_MoveDown() { ScrollToIndex(m_focusedIndex + 1, /*instant=*/false); }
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
    Listeners<> m_onFocusedCardTapped;
    Ref<Running> m_setupCoroutine;
    bool m_isInitialised = false;
    int m_focusedIndex = -1;
    Ref<CharacterCardFullSized> m_focusedCard;
    std::pair<int, int> m_orderedItems{-1, -1}; // the first and last in sight when their order was last set

    DESCRIBE(CardCarouselRolvo, CardRolvo, m_parameters, Action_MoveUp, Action_MoveDown)
};
