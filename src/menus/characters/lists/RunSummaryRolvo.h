#pragma once
#include "core/collections/OrderedMap.h"
#include "menus/characters/lists/CardRolvo.h"
#include "menus/characters/lists/RunSummaryParameters.h"
#include "menus/characters/lists/RunSummaryViewHolders.h"

// Shows the cards found in a run as a strip: first ordinary cards, then the cards of a live event. The cards fade in
// one by one.
class RunSummaryRolvo : public CardRolvo<RunSummaryParameters, AnimatedBaseViewHolder> {
public:
    // Shows how many cards of each character were found. The argument maps character ids to these numbers. If the page
    // isn't active yet, the animation starts later.
    void StartRunSummary(const OrderedMap<std::string, int>& cardsToDisplay);
    void ClearAdapter();
    void CancelAnimationFlow();

    void OnBeginDrag(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    std::unique_ptr<ItemViewHolder> MakeHolder(int item) override;
    void BindHolder(ItemViewHolder& holder) override;
    void CollectItemSizes(std::span<float> sizes) override;

private:
    void GenerateSortedCardModels(const OrderedMap<std::string, int>& cardsToDisplay);
    void UpdateEventTitle();
    Routine SetItemsThenAnimate();
    void SetItems();
    void CreateCardColumns(Models& models);
    float GetColumnContentPadding() const;
    float GetEventCardContentPadding() const;

    std::vector<CharacterCardModel> m_regularCards, m_eventCards;
    int m_columnCount = 0;
    bool m_startPending = false;
    Ref<Running> m_animationFlow;

    DESCRIBE(RunSummaryRolvo, CardRolvo, m_parameters)
};
