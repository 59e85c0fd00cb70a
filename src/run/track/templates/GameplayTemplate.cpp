#include "run/track/templates/GameplayTemplate.h"
#include "run/track/generation/ExcludedTemplates.h"
#include <fmt/ranges.h>
#include <limits>

REGISTER_TYPE(GameplayTemplate);

namespace {

using Kind = TrackEntity::Kind;

std::string_view NameOfChoice(Kind kinds) {
    constexpr std::pair<Kind, std::string_view> sets[] = {
        {Kind::MultiLanePatrolEnemy | Kind::TallWall, "SpinThrough"},
        {TrackEntity::GroundEnemy, "GroundEnemy"},
        {TrackEntity::GroundEnemy | Kind::Mine | Kind::ShortWall | Kind::SpikePit, "JumpOver"},
    };
    constexpr std::pair<Kind, std::string_view> flags[] = {
        {Kind::Spikes, "SpikesEnemy"}, {Kind::Kreblo, "KrebloEnemy"}, {Kind::RandomGroundEnemy, "RandomGroundEnemy"}};

    if (!NameOf(kinds).empty()) return NameOf(kinds);
    for (const auto& [set, name] : sets)
        if (kinds == set) return name;
    for (const auto& [flag, name] : flags)
        if (HasFlag(kinds, flag)) return name;
    return "INVALID";
}

}

std::string GameplayTemplate::Entity::ToString() const {
    if (direction == EnemyDirection::Stationary) return std::string(NameOfChoice(type));
    return fmt::format("{}:{}", NameOfChoice(type), NameOf(direction));
}

const GameplayTemplate::Entity* GameplayTemplate::Cell::FirstEntityOfType(Kind kinds) const {
    if (HasFlag(low.type, kinds)) return &low;
    return HasFlag(high.type, kinds) ? &high : nullptr;
}

std::string GameplayTemplate::Cell::ToString() const {
    return fmt::format("cell low:{}, high:{}", low.ToString(), high.ToString());
}

int GameplayTemplate::Row::GapCount() const {
    return int(std::ranges::count_if(TrackLanes, [this](Lane lane) { return IsGapInLane(lane); }));
}

Track::Lane GameplayTemplate::ToTrackLane(Lane lane) {
    if (lane == Lane::Left) return Track::Lane::Left;
    return lane == Lane::Right ? Track::Lane::Right : Track::Lane::Middle;
}

Kind GameplayTemplate::PickSuitableObstacle(Kind kind, RandomGenerator& random) {
    auto choices = unsigned(kind & TrackEntity::InanimateHazards);
    // Choose a random bit: clear some of the lowest bits, and use the lowest bit that remains.
    for (int skipped = random.Next(std::popcount(choices)); skipped > 0; --skipped) choices &= choices - 1;
    return Kind(choices & -choices);
}

void GameplayTemplate::OnCreate() {
    for (const Row& row : m_rows) {
        m_hasGaps |= std::ranges::any_of(row.cells, &Cell::IsGap);
        m_hasLaneGaps |= row.GapCount() > 0 && !row.IsFullGap();
        m_hasTrackGaps |= row.IsFullGap();
        m_springCount +=
            int(std::ranges::count_if(row.cells, [](const Cell& cell) { return cell.low.type == Kind::Spring; }));
    }
}

bool GameplayTemplate::HasFishLanes() const {
    return std::ranges::any_of(m_rows, [](const Row& row) {
        return row.LaneHasEntities(Lane::LeftFish) || row.LaneHasEntities(Lane::RightFish);
    });
}

bool GameplayTemplate::IsOnlyEnemies() const {
    return std::ranges::all_of(m_rows,
                               [](const Row& row) { return std::ranges::all_of(row.cells, &Cell::IsEmptyOrEnemies); });
}

bool GameplayTemplate::IsAllowedBy(std::uint32_t excludedTemplates) const {
    if (excludedTemplates & ExcludedTemplates::gap) return !m_hasGaps;
    return !(excludedTemplates & ExcludedTemplates::trackGap) || !m_hasTrackGaps;
}

std::string GameplayTemplate::DifficultyText() const {
    const auto text = [](float bound) {
        return std::abs(bound) == std::numeric_limits<float>::max() ? std::string("*") : fmt::to_string(bound);
    };
    const std::string from = text(std::ceil(m_minimumDifficultyInc)), to = text(std::floor(m_maximumDifficultyExc));
    return m_maximumDifficultyExc - m_minimumDifficultyInc <= 1 || from == to ? to : from + ".." + to;
}

std::string GameplayTemplate::ToString() const {
    std::vector<std::string_view> groups;
    for (const Group group : m_groupIDs) groups.push_back(NameOf(group));
    return fmt::format("Template \"{}\", diff {}, group {}", Name(), DifficultyText(), fmt::join(groups, "|"));
}
