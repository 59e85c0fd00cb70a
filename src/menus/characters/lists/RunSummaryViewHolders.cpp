#include "menus/characters/lists/RunSummaryViewHolders.h"
#include "common/ui/timing/UnscaledTimeAnimation.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/layout/LineLayout.h"
#include "menus/characters/lists/RunSummaryCard.h"
#include "menus/characters/lists/RunSummaryParameters.h"
#include "progress/characters/CharacterContentManager.h"

namespace {

constexpr std::string_view introClip = "Intro";

}

void AnimatedBaseViewHolder::ShowCard(std::size_t space, Rectangle& parent, const CharacterCardModel& model,
                                      float scale) {
    if (space == m_spaces.size()) {
        Object& object = m_parameters.TemplateSpace->GetObject().Copy(parent.GetObject());
        m_spaces.push_back({object, CopyOf(*m_parameters.RunSummaryCardPrefab, object)});
    }
    const auto& [object, card] = m_spaces[space];
    object->SetName("Card Space (" + CharacterContentManager::GetLocalisedName(model.CharacterID) + ")");
    object->SetActive(true);
    card->Initialise(model.CharacterID, model.AmountCollected, m_parameters.CardStackRatio);
    card->Root().SetLocalScale({scale, scale, 1});
}

void AnimatedBaseViewHolder::UnloadView() {
    StopAnimation();
    SetVisible(true); // an interrupted fade-in leaves cards invisible
    for (const Space& space : m_spaces) {
        space.card->Unload();
        space.object->SetActive(false);
    }
}

Routine AnimatedBaseViewHolder::PlayAnimation() {
    for (std::size_t index = 0; index < m_spaces.size(); ++index) {
        const Space space = m_spaces[index];
        space.object->Get<UnscaledTimeAnimation>().Play(introClip);
        if (space.card) QVUIEffectManager::Instance()->PlayAudioClip(m_parameters.CardIntroSoundEffect);
        co_await RealSeconds(m_parameters.SecondsDelayBetweenCardFades);
    }
}

void AnimatedBaseViewHolder::StopAnimation() {
    for (const Space& space : m_spaces)
        if (auto& intro = space.object->Get<UnscaledTimeAnimation>(); intro.IsPlaying()) intro.StopAtEnd(introClip);
}

void AnimatedBaseViewHolder::SetVisible(bool visible) {
    for (const Space& space : m_spaces) space.object->Get<CanvasGroup>().SetAlpha(visible ? 1 : 0);
}

void RunSummaryColumnViewHolder::CollectViews() { m_verticalLayoutGroup = FindAt<Column>(ColumnObjectName); }

void RunSummaryColumnViewHolder::UpdateView(const RolvoBaseModel& model) {
    const auto* column = dynamic_cast<const CharacterCardGroupModel*>(&model);
    if (!column) return QVOutput::LogError("RunSummaryColumnViewHolder: Invalid model passed into UpdateView!");
    m_verticalLayoutGroup->SetAlign(m_centreCards ? Align::Centre : Align::Top);
    const int rows = std::min(int(column->CardsWithAmount.size()), m_parameters.MaximumRowCount);
    for (int row = 0; row < rows; ++row)
        ShowCard(row, m_verticalLayoutGroup->GetRectangle(), column->CardsWithAmount[row],
                 m_parameters.RegularCardScaleMultiplier);
}

void RunSummaryColumnViewHolder::MarkForRebuild() { m_verticalLayoutGroup->SetEnabled(true); }

void RunSummaryColumnViewHolder::UnmarkForRebuild() { m_verticalLayoutGroup->SetEnabled(false); }

void RunSummaryEventCardViewHolder::UpdateView(const RolvoBaseModel& model) {
    const auto* card = dynamic_cast<const CharacterCardModel*>(&model);
    if (!card) return QVOutput::LogError("RunSummaryEventCardViewHolder: Invalid model passed into UpdateView!");
    m_currentParticleSystemDisplay = Root().GetObject().FindChild("[Particle] " + ToText(card->Rarity));
    ShowCard(0, *FindAt<Rectangle>("Card Root"), *card, m_parameters.EventCardScaleMultiplier);
    SetVisible(true);
}

void RunSummaryEventCardViewHolder::UnloadView() {
    AnimatedBaseViewHolder::UnloadView();
    ShowParticles(false);
}

Routine RunSummaryEventCardViewHolder::PlayAnimation() {
    ShowParticles(true);
    co_await AnimatedBaseViewHolder::PlayAnimation();
}

void RunSummaryEventCardViewHolder::SetVisible(bool visible) {
    AnimatedBaseViewHolder::SetVisible(visible);
    ShowParticles(visible);
}

void RunSummaryEventCardViewHolder::ShowParticles(bool shown) {
    if (m_currentParticleSystemDisplay) m_currentParticleSystemDisplay->SetActive(shown);
}

void RunSummarySeparatorViewHolder::CollectViews() { m_spaces.push_back({Root().GetObject(), {}}); }
