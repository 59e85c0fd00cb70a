#pragma once
#include "menus/characters/lists/RolvoBaseViewHolder.h"

namespace engine {
class Column;
}
class RunSummaryCard;
struct RunSummaryParameters;

// An item of the run summary, which makes an entrance. Each of its spaces has a clip for that and a canvas group.
class AnimatedBaseViewHolder : public RolvoBaseViewHolder {
public:
    explicit AnimatedBaseViewHolder(const RunSummaryParameters& parameters) : m_parameters(parameters) {}

    // One space after the other, with a wait behind each.
    virtual Routine PlayAnimation();
    void StopAnimation(); // at the clips' ends
    virtual void SetVisible(bool visible);
    void UnloadView() override;

protected:
    struct Space {
        Ref<Object> object;
        Ref<RunSummaryCard> card; // may be none
    };

    void ShowCard(std::size_t space, Rectangle& parent, const CharacterCardModel& model, float scale);

    const RunSummaryParameters& m_parameters; // of the list that owns it
    std::vector<Space> m_spaces;
};

// Regular cards, one above the other.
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

// The card of a character in an event's spotlight, with the sparkles of its rarity.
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

// What stands between the two.
class RunSummarySeparatorViewHolder : public AnimatedBaseViewHolder {
public:
    using AnimatedBaseViewHolder::AnimatedBaseViewHolder;

    RolvoBaseModel::Type ExpectedModelType() const override { return EmptyModel::ModelType(); }
    void UnloadView() override {}

protected:
    void CollectViews() override;
};
