// This file implements the search functions of SplineRuntimeComponent.
#include "core/maths/MathUtilities.h"
#include "core/splines/curves/Bezier.h"
#include "core/splines/curves/CatmullRom.h"
#include "core/splines/curves/SegmentedSplineRuntimeComponent.h"

namespace Quovell {
namespace {

constexpr float nearestEpsilon = 0.001f, finestStep = 0.0001f, tieTolerance = 0.005f;

// Finds the point where a curve crosses the plane through `position` with the normal `forward`. `chord` is the vector
// from the curve's start to its end.
FindAdjacentResult FindCrossing(Vector3 position, Vector3 forward, Vector3 chord, int knotIndex, const auto& pointAt) {
    // The bisection needs a curve that runs from behind the plane to ahead of it, so forward is
    // turned round if it points against the chord.
    if (Dot(forward, chord) <= 0) forward = -forward;
    FindAdjacentResult result{.knotT = {knotIndex, 0.5f}};
    // Takes 13 passes, as the step halves from 0.5 until it is no longer above finestStep. On a
    // line from z = 0 to z = 10 with the plane at z = 7, T = 0.5 gives ahead = -2, so T rises to
    // 0.75, where ahead = 0.5 lowers it to 0.625.
    for (float step = 0.5f; step > finestStep;) {
        result.KnotPosition = pointAt(result.knotT.T);
        const float ahead = Dot(forward, result.KnotPosition - position);
        result.HitOnKnot = std::abs(ahead) <= SplineRuntimeComponent::hitTolerance;
        step /= 2;
        result.knotT.T += ahead < 0 ? step : -step;
    }
    return result;
}

}

// Reorders the caller's list, so KnotIndex, not the place in the list, tells which segment a box
// belongs to.
void SortKnotBounds(std::span<KnotBounds> boxes, Vector3 position) {
    for (KnotBounds& box : boxes) box.SqrDistanceToBounds = box.bounds.SquaredDistance(position);
    std::ranges::sort(boxes, {}, &KnotBounds::SqrDistanceToBounds);
}

// Ranks by distance from the plane and, on a tie, by distance from m_position. Accepting a
// candidate overwrites both stored values, so later candidates are measured against it. offPlane
// is a true distance only if m_forward has length 1.
bool AdjacentChoice::Prefers(Vector3 candidate) {
    const float offPlane = std::abs(Dot(m_forward, candidate - m_position));
    const float sqrDistance = SquaredLength(candidate - m_position);
    const bool isTie = MathUtilities::WithinTolerance(offPlane, m_offPlane, tieTolerance);
    if (isTie ? sqrDistance >= m_sqrDistance : offPlane >= m_offPlane) return false;
    m_offPlane = offPlane;
    m_sqrDistance = sqrDistance;
    return true;
}

NearestKnotPosition SplineRuntimeComponent::FindNearestSplinePosition(Vector3 position) const {
    if (KnotBoundsList().empty()) return {};
    SortKnotBounds(m_knotBoundsList, position);

    NearestKnotPosition best;
    for (const KnotBounds& knot : m_knotBoundsList) {
        // The boxes are sorted nearest first, and a curve can't be nearer than the box around it.
        // If best.SqrDistance is 4 and this box is at 9, no later box can win.
        if (best.SqrDistance < knot.SqrDistanceToBounds) break;
        const NearestKnotPosition found = FindNearestKnotPosition(position, knot.KnotIndex);
        if (found.SqrDistance < best.SqrDistance) best = found;
    }
    return best;
}

NearestKnotPosition SplineRuntimeComponent::FindNearestKnotPosition(Vector3 position, int knotIndex) const {
    if (IsSegmented()) return SegmentedSplineRuntimeComponent::FindNearestKnotPosition(*this, position, {}, knotIndex);
    return FindNearestKnotPositionOnSpline(position, knotIndex);
}

float SplineRuntimeComponent::FindNearestPointOnSpline(Vector3 point, const SplineControlPoints& controls) const {
    // Every type other than Bezier is searched as Catmull-Rom, so a new SplineType needs its own
    // case here.
    return GetSplineType() == SplineType::Bezier
               ? Bezier::FindNearestPointOnSpline(point, controls, nearestEpsilon)
               : CatmullRom::FindNearestPointOnSpline(point, controls, nearestEpsilon);
}

NearestKnotPosition SplineRuntimeComponent::FindNearestKnotPositionOnSpline(Vector3 position, int knotIndex) const {
    const SplineControlPoints controls = ControlsOf(knotIndex);
    const float t = FindNearestPointOnSpline(position, controls);
    const Vector3 point = PointAlongSpline(t, controls);
    return {point, {knotIndex, t}, SquaredLength(point - position)};
}

FindAdjacentResult SplineRuntimeComponent::FindAdjacentSplinePosition(Vector3 position, Vector3 forward) const {
    FindAdjacentResult best;
    AdjacentChoice choice(position, forward);
    for (int index = 0; index < KnotCount() - 1; ++index) {
        const Vector3 start = KnotAt(index).Position(), end = KnotAt(index + 1).Position();
        const float pastStart = Dot(forward, position - start), pastEnd = Dot(forward, position - end);
        FindAdjacentResult found{end, {index, 1}};
        // A product of 0 or less means that the plane touches a knot or separates the two, as with
        // 3 and -2. With 3 and 8, both knots are on one side, and the nearer one, the start,
        // represents the segment.
        if (pastStart * pastEnd <= 0) found = FindAdjacentKnotPosition(position, forward, index);
        else if (std::abs(pastStart) < std::abs(pastEnd)) found = {start, {index, 0}};
        // Two segments can offer the knot they share. Prefers rejects an equal candidate, so the
        // result keeps the earlier segment with T = 1.
        if (choice.Prefers(found.KnotPosition)) best = found;
    }
    return best;
}

FindAdjacentResult SplineRuntimeComponent::FindAdjacentKnotPosition(Vector3 position, Vector3 forward,
                                                                    int knotIndex) const {
    if (IsSegmented())
        return SegmentedSplineRuntimeComponent::FindAdjacentKnotPosition(*this, position, forward, knotIndex);
    const SplineControlPoints controls = ControlsOf(knotIndex);
    // Reads the next knot too, so knotIndex must be below KnotCount() - 1.
    const Vector3 chord = KnotAt(knotIndex + 1).Position() - KnotAt(knotIndex).Position();
    return FindCrossing(position, forward, chord, knotIndex, [&](float t) { return PointAlongSpline(t, controls); });
}

Vector3 SplineRuntimeComponent::FindNearestLinePosition(Vector3 point, Vector3 lineOrigin, Vector3 lineEnd) {
    const Vector3 line = lineEnd - lineOrigin;
    // For a line from (0, 0, 0) to (0, 0, 10), the point (3, 0, 4) gives 40 / 100 = 0.4. A line of
    // zero length returns early because it would divide by zero.
    return IsZero(line) ? lineOrigin : Lerp(lineOrigin, lineEnd, Dot(point - lineOrigin, line) / SquaredLength(line));
}

FindAdjacentResult SplineRuntimeComponent::FindAdjacentLinePosition(Vector3 position, Vector3 forward,
                                                                    Vector3 lineStart, Vector3 lineEnd) {
    return FindCrossing(position, forward, lineEnd - lineStart, 0,
                        [&](float t) { return Lerp(lineStart, lineEnd, t); });
}

}
