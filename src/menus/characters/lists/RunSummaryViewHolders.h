#pragma once
#include "menus/characters/lists/RolvoBaseViewHolder.h"

namespace engine {
class Column;
}
class RunSummaryCard;
struct RunSummaryParameters;

// Base class of the items in a run's summary, such as a column of cards.
class AnimatedBaseViewHolder : public RolvoBaseViewHolder {
public:
    explicit AnimatedBaseViewHolder(const RunSummaryParameters& parameters) : m_parameters(parameters) {}

    // Fades in the cards one after the other.
    virtual Routine PlayAnimation();
    void StopAnimation(); // jumps to the end of each clip
    virtual void SetVisible(bool visible);
    void UnloadView() override;

protected:
    struct Space {
        Ref<Object> object;       // must have a CanvasGroup and an animation clip named "Intro"
        Ref<RunSummaryCard> card; // null in a RunSummarySeparatorViewHolder, which shows no card
    };

    void ShowCard(std::size_t space, Rectangle& parent, const CharacterCardModel& model, float scale);

    const RunSummaryParameters& m_parameters; // settings of the list that owns this view holder
    std::vector<Space> m_spaces;
};

// A column of character cards that don't belong to a live event.
class RunSummaryColumnViewHolder : public AnimatedBaseViewHolder {
public:
    static constexpr std::string_view ColumnObjectName = "[Group] Column";
    using AnimatedBaseViewHolder::AnimatedBaseViewHolder;

    void SetCentreCards(bool centre) { m_centreCards = centre; }

    RolvoBaseModel::Type ExpectedModelType() const override { return CharacterCardGroupModel::ModelType(); }
    void UpdateView(const RolvoBaseModel& model) override;
    void MarkForRebuild() override;
    void UnmarkForRebuild() override;

protected:
    void CollectViews() override;

private:
    Ref<Column> m_verticalLayoutGroup;
    bool m_centreCards = false;
};

// Shows the card of a character that is featured in a live event. The particle effect around the card depends on the
// card's rarity.
class RunSummaryEventCardViewHolder : public AnimatedBaseViewHolder {
public:
    using AnimatedBaseViewHolder::AnimatedBaseViewHolder;

    RolvoBaseModel::Type ExpectedModelType() const override { return CharacterCardModel::ModelType(); }
    void UpdateView(const RolvoBaseModel& model) override;
    void UnloadView() override;
    Routine PlayAnimation() override;
    void SetVisible(bool visible) override;

private:
    void ShowParticles(bool shown);

    Ref<Object> m_currentParticleSystemDisplay;
};

// The separator between the cards of a live event and all other cards.
class RunSummarySeparatorViewHolder : public AnimatedBaseViewHolder {
public:
    using AnimatedBaseViewHolder::AnimatedBaseViewHolder;

    RolvoBaseModel::Type ExpectedModelType() const override { return EmptyModel::ModelType(); }
    void UnloadView() override {}

protected:
    void CollectViews() override;
};
