#pragma once
#include "core/collections/OrderedMap.h"
#include "menus/characters/lists/CardRolvo.h"
#include "menus/characters/lists/RunSummaryParameters.h"
#include "menus/characters/lists/RunSummaryViewHolders.h"

// The cards of a run as a strip: columns of regular ones, then those of the event's spotlight, each from the most
// common to the rarest. They fade in one by one, and then the strip scrolls to its end, unless the player takes hold of
// it.
class RunSummaryRolvo : public CardRolvo<RunSummaryParameters, AnimatedBaseViewHolder> {
public:
    // By character. It may be called before its page is on.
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
