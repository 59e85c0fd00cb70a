#pragma once
#include "run/lanes/SplineTracker.h"
#include "run/lanes/Track.h"
#include "run/player/jumps/JumpDistanceCurve.h"

// Calculates the positions of all rings in one template, and finds the paths on which the runner can collect them
// (substreaks). Owned by a TemplateInstantiator.
class RingStreakConstructor {
public:
    struct RingPlacement {
        Track::Lane lane, fromLane; // if these differ, the ring stands between the two lanes
        float additionalHeight;
        std::uint32_t substreaks; // one bit for each substreak (path of rings) that contains this ring
        Ref<Spline> spline;       // the middle lane of the track piece
        float distance;           // position of the ring along `spline`
    };

    // Starts a new row. Call this even for rows without rings. `keyframe` is the position of the row on the middle
    // lane.
    void BeginRow(std::optional<Track::Lane> missingLane, const SplineTracker& keyframe);
    void RegisterLowRing(Track::Lane lane) { m_rows.back().Add({lane, 0}); }
    void RegisterHighRing(Track::Lane lane) { m_rows.back().Add({lane, 1}); }

    // Returns the positions of the rings. After each row of rings, leaves out the next `ringSkipCellCount` rows. Call
    // this once, after all rings have been registered.
    PooledList<RingPlacement> RingPlacements(float rowSeperation, const JumpDistanceCurve& jump, int ringSkipCellCount);

private:
    struct Node {
        bool IsHigh() const { return height == 1; }

        Track::Lane lane;
        float height; // 1 is the height of a jump
        std::uint32_t substreaks = 0;
        PooledList<Node*> parents = {}, children = {};
    };
    struct Row {
        void Add(Node node);

        Ref<Spline> spline;
        float distance;
        std::optional<Track::Lane> missingLane;
        PooledList<Node> nodes = {}; // sorted from left to right, then from low to high
    };
    // Consecutive rows that all have rings.
    using RingGroup = std::span<Row>;
    // The direction in which to go from ring to ring: &Node::parents leads to the rings of the previous row,
    // &Node::children to the rings of the next row.
    using Way = PooledList<Node*> Node::*;

    static std::optional<int> TransitionScore(const Node& from, const Node& to, std::optional<Track::Lane> missingLane);
    static void Link(Row& before, Row& after);
    static void CalculateSubstreaks(RingGroup group);
    static int WalkSubstreakNetwork(Node& node, int firstId);
    static void ApplyJumpCurves(RingGroup group, Way way, float step, const JumpDistanceCurve& jump);
    static void WalkJumpCurve(Node& node, Way way, float position, float step, const JumpDistanceCurve& jump);
    static void PlaceRingsOnLanes(const Row& row, float jumpHeight, PooledList<RingPlacement>& placements);

    PooledList<Row> m_rows;
};
