#pragma once
#include "core/splines/ribbon/IRibbon.h"

// Calculates bounding boxes and finds positions on a ribbon, in the local space of the ribbon.
namespace Quovell::RibbonRuntimeComponent {

constexpr float EndEdgeTolerance = 0.001f;

struct BlockPosition {
    Vector3 position;
    int block = -1;
    PositionBoundsInfo edges; // only set by the functions that search for the nearest position
    // True if the ribbon crosses the plane that was passed to a FindAdjacent function.
    bool hit = false;
};

Bounds RecalculateBounds(const IRibbon& ribbon);
Bounds GetKnotBounds(const IRibbon& ribbon, int block);
std::vector<KnotBounds> FillKnotBounds(const IRibbon& ribbon);
bool IsEndEdge(const IRibbon& ribbon, KnotT knotT);

BlockPosition FindNearestRibbonPosition(const IRibbon& ribbon, Vector3 position, std::span<const KnotBounds> sorted);
BlockPosition FindNearestRibbonPosition(const IRibbon& ribbon, Vector3 position);
// Returns the point on the ribbon's surface that is nearest to `position`. Searches only the segment with the index
// `block`. For ribbons whose centre is a Catmull-Rom curve.
BlockPosition FindNearestBlockKnotPositionFromCentre(const IRibbon& ribbon, Vector3 position, int block);
// Like FindNearestBlockKnotPositionFromCentre, for ribbons whose centre is a Bezier curve.
BlockPosition FindNearestBlockKnotPosition(const IRibbon& ribbon, Vector3 position, int block);

BlockPosition FindAdjacentRibbonPosition(const IRibbon& ribbon, Vector3 position, Vector3 forward);
BlockPosition FindAdjacentBlockKnotPosition(const IRibbon& ribbon, Vector3 position, Vector3 forward, int block);

// Searches the line across the ribbon at the knot closest to `adjacent`. Returns the line's closest point to the plane
// through `position` with the normal `forward`, but only if that point is closer to the plane than `adjacent`.
std::optional<Vector3> AdjustAdjacentPositionWithBorders(const IRibbon& ribbon, Vector3 position, Vector3 forward,
                                                         const FindAdjacentResult& adjacent);
// Searches the line across the ribbon at the knot closest to the point `nearest`. Returns the line's closest point to
// `position`, but only if that point is closer to `position` than `nearest`.
std::optional<Vector3> AdjustNearestPositionWithBorders(const IRibbon& ribbon, Vector3 position,
                                                        const NearestKnotPosition& nearest);

}
