/*
 * Searches a ribbon segment by segment, where segment `block` lies between the knots `block` and
 * `block` + 1. The nearest search visits the segments in the order of their bounding boxes and
 * stops at the first box that is farther away than the best point so far. The adjacent search has
 * no such shortcut: it goes through all segments and looks for the places where the borders cross
 * a plane. Both treat the surface as straight lines across the ribbon, so they first find points
 * on the borders and then a point on a line between them.
 */
#include "core/splines/ribbon/RibbonRuntimeComponent.h"
#include "core/scene/DebugArrow.h"
#include "core/splines/preview/EditorDefinitions.h"

namespace Quovell::RibbonRuntimeComponent {
namespace {

using enum RibbonAlignment;

constexpr float boxMargin = 0.1f;
constexpr Colour leftColour(0, 0, 1), rightColour(1, 0, 0), acrossColour(0.5f, 0.5f, 0.5f);

Vector3 NearestOnLine(Vector3 point, Vector3 from, Vector3 to) {
    return SplineRuntimeComponent::FindNearestLinePosition(point, from, to);
}

// The result is a distance only if `forward` has length 1, which matters because callers compare
// it with hitTolerance. With `forward` (0, 0, 1), a point at z = 5 and a position at z = 3 give 2.
// Both sides of the plane count alike.
float OffPlane(Vector3 point, Vector3 position, Vector3 forward) { return std::abs(Dot(forward, point - position)); }

std::pair<Vector3, Vector3> LineAcross(const IRibbon& ribbon, KnotT near) {
    // KnotIndex is the knot where the segment starts. {2, 0.7} is closer to the segment's end and
    // gives knot 3, while {2, 0.5} stays at knot 2.
    const int knot = near.KnotIndex + (near.T > 0.5f ? 1 : 0);
    return {ribbon.KnotAt(knot, Left).Position(), ribbon.KnotAt(knot, Right).Position()};
}

// Finds the point where a border of the ribbon crosses the plane through `position` with the normal `forward`. Without
// a crossing, returns a point near the plane.
FindAdjacentResult FindCrossing(const IRibbon& ribbon, RibbonAlignment border, Vector3 position, Vector3 forward,
                                int block) {
    FindAdjacentResult found = ribbon[border].FindAdjacentKnotPosition(position, forward, block);
    if (found.HitOnKnot) return found;
    // The border has no crossing in this segment, so try the straight edge across the ribbon at
    // the closest knot. If that edge is no closer to the plane, value_or keeps the border's own
    // point.
    found.KnotPosition =
        AdjustAdjacentPositionWithBorders(ribbon, position, forward, found).value_or(found.KnotPosition);
    // Measure again, because the point may have been replaced by one that lies on the plane.
    found.HitOnKnot = OffPlane(found.KnotPosition, position, forward) <= SplineRuntimeComponent::hitTolerance;
    return found;
}

// Returns the point opposite `point`, on the other border of the ribbon. Close to a knot, the opposite point may lie in
// the next segment, which is not searched. In this case, returns `point` itself.
Vector3 FindPartner(const IRibbon& ribbon, RibbonAlignment border, const NearestKnotPosition& point) {
    if (point.knotT.T <= EndEdgeTolerance || point.knotT.T >= 1 - EndEdgeTolerance) return point.KnotPosition;
    // The plane at right angles to the border's tangent meets the other border opposite the point.
    const Vector3 tangent = ribbon[border].GetLocalPosAndTangentFromKnotT(point.knotT).Tangent;
    return FindCrossing(ribbon, border == Left ? Right : Left, point.KnotPosition, tangent, point.knotT.KnotIndex)
        .KnotPosition;
}

PositionBoundsInfo EdgesOf(Vector3 position, Vector3 left, Vector3 right, bool atEnd) {
    // The first two values are squared distances: an edge 3 units away gives 9.
    return {SquaredLength(position - left), SquaredLength(position - right), atEnd, left, right};
}

void DrawLine(const IRibbon& ribbon, Vector3 from, Vector3 to, Colour colour) {
    // The searches work in the ribbon's local space, so convert the points before drawing them.
    DebugArrow::DrawDebugLine(ribbon.TransformPoint(from), ribbon.TransformPoint(to), colour);
}

void DrawSearch(const IRibbon& ribbon, Vector3 start, Vector3 left, Vector3 right, Vector3 result) {
    DrawLine(ribbon, start, left, leftColour);
    DrawLine(ribbon, start, right, rightColour);
    DrawLine(ribbon, left, right, acrossColour);
    DrawLine(ribbon, start, result, Colours::white);
}

}

Bounds RecalculateBounds(const IRibbon& ribbon) {
    Bounds box = ribbon[Center].RecalculateBounds();
    box.Include(ribbon[Left].RecalculateBounds());
    box.Include(ribbon[Right].RecalculateBounds());
    return box;
}

Bounds GetKnotBounds(const IRibbon& ribbon, int block) {
    // Start from a point of the ribbon, so that the box doesn't have to contain the origin.
    Bounds box{ribbon.KnotAt(block, Left).Position()};
    for (const RibbonAlignment border : {Left, Right})
        for (const float share : {0.0f, 0.5f, 1.0f})
            box.Include(ribbon[border].GetLocalPosFromLinearRatio({block, share}));
    box.Expand(boxMargin);
    return box;
}

std::vector<KnotBounds> FillKnotBounds(const IRibbon& ribbon) {
    std::vector<KnotBounds> boxes;
    // Five knots give boxes for the segments 0 to 3. With one knot or none, the result is empty.
    for (int block = 0; block < ribbon.KnotCount() - 1; ++block)
        boxes.push_back({block, 0, GetKnotBounds(ribbon, block)});
    return boxes;
}

bool IsEndEdge(const IRibbon& ribbon, KnotT knotT) {
    // The last segment has the index KnotCount() - 2. With five knots, {3, 0.9995} is at the end
    // of the ribbon, but {2, 0.9995} is not, because another segment follows.
    return (knotT.KnotIndex == 0 && knotT.T <= EndEdgeTolerance) ||
           (knotT.KnotIndex == ribbon.KnotCount() - 2 && knotT.T >= 1 - EndEdgeTolerance);
}

// `sorted` must be in ascending order of SqrDistanceToBounds, measured from the same `position`.
// Otherwise the early exit would skip segments that may be nearer. If `sorted` is empty, the
// returned block is -1.
BlockPosition FindNearestRibbonPosition(const IRibbon& ribbon, Vector3 position, std::span<const KnotBounds> sorted) {
    const auto findInBlock = ribbon.GetSplineType(Center) == SplineType::CatmullRom
                                 ? &FindNearestBlockKnotPositionFromCentre
                                 : &FindNearestBlockKnotPosition;
    BlockPosition best;
    float bestSqrDistance = largestFloat;
    for (const KnotBounds& box : sorted) {
        // If the best squared distance is 4, a box at 9 ends the search, because the boxes after
        // it are at least as far away. A box at exactly 4 is still searched.
        if (bestSqrDistance < box.SqrDistanceToBounds) break;
        const BlockPosition found = findInBlock(ribbon, position, box.KnotIndex);
        const float sqrDistance = SquaredLength(found.position - position);
        // If two segments are equally near, the one searched first is kept.
        if (sqrDistance >= bestSqrDistance) continue;
        best = found;
        bestSqrDistance = sqrDistance;
    }
    return best;
}

BlockPosition FindNearestRibbonPosition(const IRibbon& ribbon, Vector3 position) {
    std::vector<KnotBounds> boxes = FillKnotBounds(ribbon);
    SortKnotBounds(boxes, position);
    return FindNearestRibbonPosition(ribbon, position, boxes);
}

BlockPosition FindNearestBlockKnotPositionFromCentre(const IRibbon& ribbon, Vector3 position, int block) {
    const NearestKnotPosition centre = ribbon[Center].FindNearestKnotPosition(position, block);
    const Vector3 left = ribbon[Left].FindNearestKnotPosition(position, block).KnotPosition;
    const Vector3 right = ribbon[Right].FindNearestKnotPosition(position, block).KnotPosition;
    // The centre point need not lie on the straight line between the borders, so search the left
    // and the right half of the ribbon as two separate lines.
    const Vector3 onLeft = NearestOnLine(position, centre.KnotPosition, left);
    const Vector3 onRight = NearestOnLine(position, centre.KnotPosition, right);
    const Vector3 nearest = Distance(onLeft, position) <= Distance(onRight, position) ? onLeft : onRight;
    return {nearest, block, EdgesOf(nearest, left, right, IsEndEdge(ribbon, centre.knotT))};
}

BlockPosition FindNearestBlockKnotPosition(const IRibbon& ribbon, Vector3 position, int block) {
    const NearestKnotPosition left = ribbon[Left].FindNearestKnotPosition(position, block);
    const NearestKnotPosition right = ribbon[Right].FindNearestKnotPosition(position, block);
    // Each border has its own nearest point, and the two need not be opposite each other. Draw a
    // line across the ribbon from each of them to get two candidates.
    const Vector3 leftsPartner = FindPartner(ribbon, Left, left), rightsPartner = FindPartner(ribbon, Right, right);
    const Vector3 fromLeft = NearestOnLine(position, left.KnotPosition, leftsPartner);
    const Vector3 fromRight = NearestOnLine(position, right.KnotPosition, rightsPartner);
    // The surface between the two lines is treated as straight too, so the result can lie between
    // the candidates and be nearer than both.
    const Vector3 nearest = NearestOnLine(position, fromLeft, fromRight);

    if (RibbonEditorDefinition::Default().DisplayNearestBlockKnotPositionCalculation()) {
        DrawSearch(ribbon, position, fromLeft, fromRight, nearest);
        DrawLine(ribbon, left.KnotPosition, leftsPartner, leftColour);
        DrawLine(ribbon, right.KnotPosition, rightsPartner, rightColour);
    }
    // One border at the end is enough, because the nearest points of the two borders can have
    // different values of T.
    const bool atEnd = IsEndEdge(ribbon, left.knotT) || IsEndEdge(ribbon, right.knotT);
    return {nearest, block, EdgesOf(nearest, left.KnotPosition, right.KnotPosition, atEnd)};
}

std::optional<Vector3> AdjustNearestPositionWithBorders(const IRibbon& ribbon, Vector3 position,
                                                        const NearestKnotPosition& nearest) {
    const auto [left, right] = LineAcross(ribbon, nearest.knotT);
    const Vector3 across = NearestOnLine(position, left, right);
    // The comparison is strict: at equal distance the result is empty, and the caller keeps the
    // point it has.
    return Distance(across, position) < Distance(nearest.KnotPosition, position) ? std::optional(across) : std::nullopt;
}

BlockPosition FindAdjacentRibbonPosition(const IRibbon& ribbon, Vector3 position, Vector3 forward) {
    BlockPosition best;
    AdjacentChoice choice(position, forward);
    // The segments share one `choice`, which decides whether a new point replaces the best one.
    // With fewer than two knots the loop doesn't run, and the returned block is -1.
    for (int block = 0; block < ribbon.KnotCount() - 1; ++block) {
        const BlockPosition found = FindAdjacentBlockKnotPosition(ribbon, position, forward, block);
        if (choice.Prefers(found.position)) best = found;
    }
    return best;
}

BlockPosition FindAdjacentBlockKnotPosition(const IRibbon& ribbon, Vector3 position, Vector3 forward, int block) {
    const FindAdjacentResult left = FindCrossing(ribbon, Left, position, forward, block);
    const FindAdjacentResult right = FindCrossing(ribbon, Right, position, forward, block);
    const Vector3 between = NearestOnLine(position, left.KnotPosition, right.KnotPosition);
    if (RibbonEditorDefinition::Default().DisplayAdjacentBlockKnotPositionCalculation())
        DrawSearch(ribbon, position, left.KnotPosition, right.KnotPosition, between);
    // A crossing on one border is enough for a hit, even if the other end of the line is off the
    // plane. The edges stay at their defaults here.
    return {between, block, {}, left.HitOnKnot || right.HitOnKnot};
}

std::optional<Vector3> AdjustAdjacentPositionWithBorders(const IRibbon& ribbon, Vector3 position, Vector3 forward,
                                                         const FindAdjacentResult& adjacent) {
    const auto [left, right] = LineAcross(ribbon, adjacent.knotT);
    // Return nothing if the line from `left` to `right` is parallel to the plane with the normal `forward`: no point of
    // the line is then nearest to the plane.
    if (OffPlane(left, right, forward) <= SplineRuntimeComponent::hitTolerance) return {};
    const Vector3 across =
        SplineRuntimeComponent::FindAdjacentLinePosition(position, forward, left, right).KnotPosition;
    // The line's point may itself be off the plane, so compare the two. A point 0.2 from the plane
    // replaces one at 0.5, but another at 0.5 does not.
    const bool isBetter = OffPlane(across, position, forward) < OffPlane(adjacent.KnotPosition, position, forward);
    return isBetter ? std::optional(across) : std::nullopt;
}

}
