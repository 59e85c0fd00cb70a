#include "run/track/templates/RingStreakConstructor.h"

void RingStreakConstructor::Row::Add(Node node) {
    const auto order = [](const Node& of) { return std::pair(of.lane, of.height); };
    const auto place = std::ranges::lower_bound(nodes, order(node), {}, order);
    if (place == nodes.end() || order(*place) != order(node)) nodes.insert(place, std::move(node));
}

void RingStreakConstructor::BeginRow(std::optional<Track::Lane> missingLane, const SplineTracker& keyframe) {
    m_rows.push_back({keyframe.Target(), keyframe.CurrentDistance(), missingLane});
}

PooledList<RingStreakConstructor::RingPlacement>
RingStreakConstructor::RingPlacements(float rowSeperation, const JumpDistanceCurve& jump, int ringSkipCellCount) {
    const auto isBare = [](const Row& row) { return row.nodes.empty(); };
    PooledList<RingPlacement> placements;
    for (auto rest = m_rows.begin(); rest != m_rows.end();) {
        const auto first = std::find_if_not(rest, m_rows.end(), isBare);
        rest = std::find_if(first, m_rows.end(), isBare);
        const RingGroup group(first, rest);

        for (std::size_t i = 1; i < group.size(); ++i) Link(group[i - 1], group[i]);
        CalculateSubstreaks(group);
        ApplyJumpCurves(group, &Node::parents, -rowSeperation, jump);
        ApplyJumpCurves(group, &Node::children, rowSeperation, jump);
        for (std::size_t i = 0; i < group.size(); i += std::max(ringSkipCellCount, 0) + 1)
            PlaceRingsOnLanes(group[i], jump.JumpTimeCurve().JumpHeight(), placements);
    }
    return placements;
}

// Returns how hard it is to reach the next ring: 0 for straight ahead, 1 for a jump or a landing, 2 for a change of
// lane. Returns nothing if it is impossible.
std::optional<int> RingStreakConstructor::TransitionScore(const Node& from, const Node& to,
                                                          std::optional<Track::Lane> missingLane) {
    const int score = 2 * std::abs(int(to.lane) - int(from.lane)) + (from.IsHigh() != to.IsHigh());
    return score <= 2 && to.lane != missingLane ? std::optional(score) : std::nullopt;
}

void RingStreakConstructor::Link(Row& before, Row& after) {
    for (Node& from : before.nodes) {
        std::optional<int> best;
        for (Node& to : after.nodes) {
            const std::optional<int> score = TransitionScore(from, to, before.missingLane);
            if (!score || (best && score > best)) continue;
            if (score != best) from.children.clear();
            best = score;
            from.children.push_back(&to);
        }
        for (Node* child : from.children) child->parents.push_back(&from);
    }
}

void RingStreakConstructor::CalculateSubstreaks(RingGroup group) {
    int id = 0;
    for (Row& row : group)
        for (Node& node : row.nodes)
            if (node.parents.empty()) id += WalkSubstreakNetwork(node, id);
}

// Gives an ID to each path of rings that starts at this node, beginning with `firstId`. Returns the number of paths.
int RingStreakConstructor::WalkSubstreakNetwork(Node& node, int firstId) {
    int paths = node.children.empty() ? 1 : 0;
    for (Node* child : node.children) paths += WalkSubstreakNetwork(*child, firstId + paths);
    for (int id = firstId; id < firstId + paths; ++id) node.substreaks |= std::rotl(1u, id);
    return paths;
}

// Lowers the rings next to a high ring, so that they follow the curve of a jump. `way` selects the rings before or
// after the high ring.
void RingStreakConstructor::ApplyJumpCurves(RingGroup group, Way way, float step, const JumpDistanceCurve& jump) {
    for (Row& row : group)
        for (Node& node : row.nodes)
            if (node.IsHigh() && std::ranges::none_of(node.*way, &Node::IsHigh))
                for (Node* next : node.*way) WalkJumpCurve(*next, way, jump.TotalDistance() / 2 + step, step, jump);
}

void RingStreakConstructor::WalkJumpCurve(Node& node, Way way, float position, float step,
                                          const JumpDistanceCurve& jump) {
    if (position < 0 || position > jump.TotalDistance()) return;
    node.height = jump.CalculateHeight(position) / jump.JumpTimeCurve().JumpHeight();
    for (Node* next : node.*way) WalkJumpCurve(*next, way, position + step, step, jump);
}

void RingStreakConstructor::PlaceRingsOnLanes(const Row& row, float jumpHeight, PooledList<RingPlacement>& placements) {
    for (const Node& node : row.nodes) {
        const auto placeFrom = [&](const Node& from) {
            placements.push_back({node.lane, from.lane, jumpHeight * node.height, node.substreaks & from.substreaks,
                                  row.spline, row.distance});
        };
        if (node.parents.empty()) placeFrom(node);
        for (const Node* parent : node.parents) placeFrom(*parent);
    }
}
