#include "menus/characters/lists/RunSummaryRolvo.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "menus/characters/lists/RunSummaryCard.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventEffectTrackCards.h"

REGISTER_TYPE(RunSummaryRolvo);

namespace {

CharacterCardModel CreateCollectedCardModel(const std::string& characterID, int amountCollected) {
    CharacterCardModel model;
    model.CharacterID = characterID;
    model.Rarity = CharacterCardSystem::GetCharacterRarity(characterID);
    model.AmountCollected = amountCollected;
    model.IsPendingUnlock = CharacterCardSystem::Instance().CanUnlockWithCards(characterID);
    return model;
}

bool CompareCardModels(const CharacterCardModel& a, const CharacterCardModel& b) {
    const int byRarity = CharacterCardSystem::CompareRarity(a.Rarity, b.Rarity);
    return byRarity != 0 ? byRarity < 0 : a.AmountCollected < b.AmountCollected;
}

}

void RunSummaryRolvo::StartRunSummary(const OrderedMap<std::string, int>& cardsToDisplay) {
    ClearAdapter();
    GenerateSortedCardModels(cardsToDisplay);
    UpdateEventTitle();
    m_startPending = true;
    if (Active()) OnEnable();
}

void RunSummaryRolvo::OnEnable() {
    if (m_startPending) m_animationFlow = StartRoutine(SetItemsThenAnimate());
}

void RunSummaryRolvo::ClearAdapter() {
    m_startPending = false;
    CancelAnimationFlow();
    m_regularCards.clear();
    m_eventCards.clear();
    ClearData();
}

void RunSummaryRolvo::UpdateEventTitle() {
    const std::string name = CharacterCardSystem::Instance().GetCurrentEventName();
    m_parameters.EventTitle->SetText(name);
    m_parameters.EventTitle->SetEnabled(!name.empty());
}

void RunSummaryRolvo::GenerateSortedCardModels(const OrderedMap<std::string, int>& cardsToDisplay) {
    const auto* event = EventManager::GetEffectOfType<EventEffectTrackCards>();
    for (const auto& [id, amount] : cardsToDisplay) {
        const bool isEventCharacter = event && event->CardWeights().characterWeightOverrides.contains(id);
        (isEventCharacter ? m_eventCards : m_regularCards).push_back(CreateCollectedCardModel(id, amount));
    }
    if (event && m_parameters.AlwaysShowSpotlitCards)
        for (const auto& [id, weight] : event->CardWeights().characterWeightOverrides)
            if (!cardsToDisplay.contains(id)) m_eventCards.push_back(CreateCollectedCardModel(id, 0));
    std::ranges::stable_sort(m_regularCards, CompareCardModels);
    std::ranges::stable_sort(m_eventCards, CompareCardModels);
}

void RunSummaryRolvo::SetItems() {
    Models models;
    CreateCardColumns(models);
    if (!m_regularCards.empty() && !m_eventCards.empty()) models.push_back(std::make_unique<EmptyModel>());
    for (const CharacterCardModel& card : m_eventCards) models.push_back(std::make_unique<CharacterCardModel>(card));
    m_parameters.dragEnabled = models.size() > 1;
    SetData(std::move(models));
}

void RunSummaryRolvo::CreateCardColumns(Models& models) {
    const int fitting =
        int(m_parameters.content->Height() / (m_parameters.TemplateSpace->Height() + m_parameters.spacing));
    const std::size_t rows = std::max(std::min(fitting, m_parameters.MaximumRowCount), 1);
    for (std::size_t first = 0; first < m_regularCards.size(); first += rows) {
        auto column = std::make_unique<CharacterCardGroupModel>();
        column->CardsWithAmount.assign(m_regularCards.begin() + first,
                                       m_regularCards.begin() + std::min(first + rows, m_regularCards.size()));
        models.push_back(std::move(column));
    }
    m_columnCount = int(models.size());
}

void RunSummaryRolvo::CollectItemSizes(std::span<float> sizes) {
    if (sizes.empty()) return;
    for (int item = 0; item < std::ssize(sizes); ++item) {
        if (Is<EmptyModel>(item)) sizes[item] = m_parameters.FirstEventCardSpacing;
        if (Is<CharacterCardModel>(item)) sizes[item] = m_parameters.EventCardModelPrefab->Width();
    }
    Padding& padding = m_parameters.padding;
    padding.left = m_regularCards.empty() ? GetEventCardContentPadding() : GetColumnContentPadding();
    padding.right = m_eventCards.empty() ? GetColumnContentPadding() : GetEventCardContentPadding();
}

float RunSummaryRolvo::GetColumnContentPadding() const {
    if (m_columnCount > 1) return m_parameters.CardColumnContentPadding;
    return std::floor((ViewportLength() - m_parameters.CardColumnModelPrefab->Width()) / 2);
}

float RunSummaryRolvo::GetEventCardContentPadding() const {
    const float width = m_parameters.EventCardModelPrefab->Width();
    const int cardsFittingOnScreen = int(ViewportLength() / (width + m_parameters.spacing));
    return std::floor((ViewportLength() - width * float(std::min(int(m_eventCards.size()), cardsFittingOnScreen))) / 2);
}

std::unique_ptr<ItemViewHolder> RunSummaryRolvo::MakeHolder(int item) {
    if (Is<EmptyModel>(item))
        return Make<RunSummarySeparatorViewHolder>(*m_parameters.SeparatorModelPrefab, m_parameters);
    if (Is<CharacterCardModel>(item))
        return Make<RunSummaryEventCardViewHolder>(*m_parameters.EventCardModelPrefab, m_parameters);
    return Make<RunSummaryColumnViewHolder>(*m_parameters.CardColumnModelPrefab, m_parameters);
}

void RunSummaryRolvo::BindHolder(ItemViewHolder& holder) {
    if (auto* column = dynamic_cast<RunSummaryColumnViewHolder*>(&holder)) {
        column->SetCentreCards(m_regularCards.size() == 1);
        ScheduleSecondPass();
    }
    CardRolvo::BindHolder(holder);
}

Routine RunSummaryRolvo::SetItemsThenAnimate() {
    m_parameters.ViewportCanvasGroup->SetAlpha(0);
    co_await NextFrame(); // wait until the page's layout is up to date
    m_startPending = false;
    SetItems();

    std::vector<Ref<AnimatedBaseViewHolder>> toAnimate;
    for (AnimatedBaseViewHolder& holder : Visible()) {
        holder.SetVisible(false);
        toAnimate.push_back(holder);
    }
    m_parameters.ViewportCanvasGroup->SetAlpha(1);
    co_await RealSeconds(m_parameters.SecondsDelayBeforeShow);
    for (const Ref<AnimatedBaseViewHolder>& holder : toAnimate) co_await holder->PlayAnimation();

    m_parameters.scrollCurve = m_parameters.ColumnScrollCurve;
    SmoothScrollTo(ItemCount() - 1, m_parameters.RegularCardScrollDurationSeconds);
}

void RunSummaryRolvo::CancelAnimationFlow() {
    if (!m_animationFlow) return;
    StopRoutine(m_animationFlow);
    for (AnimatedBaseViewHolder& holder : Visible()) {
        holder.StopAnimation();
        holder.SetVisible(true);
    }
}

void RunSummaryRolvo::OnBeginDrag(const PointerEvent& event) {
    CardRolvo::OnBeginDrag(event);
    if (m_parameters.dragEnabled && !m_startPending) CancelAnimationFlow();
}
