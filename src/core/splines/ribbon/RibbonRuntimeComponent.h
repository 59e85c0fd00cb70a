#pragma once
#include "core/splines/ribbon/IRibbon.h"

// Boxes and searches over the blocks of a ribbon, in its own space.
namespace Quovell::RibbonRuntimeComponent {

constexpr float EndEdgeTolerance = 0.001f;

struct BlockPosition {
    Vector3 position;
    int block = -1;
    PositionBoundsInfo edges; // from the nearest search
    bool hit = false;         // from the adjacent search: the plane really crosses a border
};

Bounds RecalculateBounds(const IRibbon& ribbon);
Bounds GetKnotBounds(const IRibbon& ribbon, int block);
std::vector<KnotBounds> FillKnotBounds(const IRibbon& ribbon);
bool IsEndEdge(const IRibbon& ribbon, KnotT knotT);

BlockPosition FindNearestRibbonPosition(const IRibbon& ribbon, Vector3 position, std::span<const KnotBounds> sorted);
BlockPosition FindNearestRibbonPosition(const IRibbon& ribbon, Vector3 position);
// For a Catmull-Rom centre; and for a Bezier one, from the borders alone.
BlockPosition FindNearestBlockKnotPositionFromCentre(const IRibbon& ribbon, Vector3 position, int block);
BlockPosition FindNearestBlockKnotPosition(const IRibbon& ribbon, Vector3 position, int block);

BlockPosition FindAdjacentRibbonPosition(const IRibbon& ribbon, Vector3 position, Vector3 forward);
BlockPosition FindAdjacentBlockKnotPosition(const IRibbon& ribbon, Vector3 position, Vector3 forward, int block);

// A point on the line across the ribbon at the nearer knot, where that is better than the one that was found.
std::optional<Vector3> AdjustAdjacentPositionWithBorders(const IRibbon& ribbon, Vector3 position, Vector3 forward,
                                                         const FindAdjacentResult& adjacent);
std::optional<Vector3> AdjustNearestPositionWithBorders(const IRibbon& ribbon, Vector3 position,
                                                        const NearestKnotPosition& nearest);

}
