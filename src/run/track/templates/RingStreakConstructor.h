#pragma once
#include "run/lanes/SplineTracker.h"
#include "run/lanes/Track.h"
#include "run/player/jumps/JumpDistanceCurve.h"

// Gathers the ring cells of one template, row by row. It links them into the paths that a runner can follow, numbers
// these as substreaks, and bends the rings before and after high ones along a jump. A TemplateInstantiator owns it.
class RingStreakConstructor {
public:
    struct RingPlacement {
        Track::Lane lane, fromLane; // where the path changes lanes, the ring stands between the two
        float additionalHeight;
        std::uint32_t substreaks; // a bit for each path that it lies on
        Ref<Spline> spline;       // the middle lane at its row,
        float distance;           // and how far along it
    };

    // For every row, with or without rings. The tracker is on the middle lane.
    void BeginRow(std::optional<Track::Lane> missingLane, const SplineTracker& keyframe);
    void RegisterLowRing(Track::Lane lane) { m_rows.back().Add({lane, 0}); }
    void RegisterHighRing(Track::Lane lane) { m_rows.back().Add({lane, 1}); }

    // Once, after the last row. Of each run of rows with rings, the first has its rings, the next few are skipped, and
    // so on.
    PooledList<RingPlacement> RingPlacements(float rowSeperation, const JumpDistanceCurve& jump, int ringSkipCellCount);

private:
    struct Node {
        bool IsHigh() const { return height == 1; }

        Track::Lane lane;
        float height; // as a share of a jump
        std::uint32_t substreaks = 0;
        PooledList<Node*> parents = {}, children = {};
    };
    struct Row {
        void Add(Node node);

        Ref<Spline> spline;
        float distance;
        std::optional<Track::Lane> missingLane;
        PooledList<Node> nodes = {}; // from left to right, low before high
    };
    // Neighbouring rows that all have rings.
    using RingGroup = std::span<Row>;
    using Way = PooledList<Node*> Node::*; // to the parents or to the children

    static std::optional<int> TransitionScore(const Node& from, const Node& to, std::optional<Track::Lane> missingLane);
    static void Link(Row& before, Row& after);
    static void CalculateSubstreaks(RingGroup group);
    static int WalkSubstreakNetwork(Node& node, int firstId);
    static void ApplyJumpCurves(RingGroup group, Way way, float step, const JumpDistanceCurve& jump);
    static void WalkJumpCurve(Node& node, Way way, float position, float step, const JumpDistanceCurve& jump);
    static void PlaceRingsOnLanes(const Row& row, float jumpHeight, PooledList<RingPlacement>& placements);

    PooledList<Row> m_rows;
};
