/*
 * Replaces the curve between two knots by straight pieces, then evaluates and searches these
 * pieces instead of the curve. CalculateSegments samples the curve, and OptimiseSegments drops
 * needless corners and precomputes what the searches need for each piece. The other functions read
 * the result through SegmentSplinePoints() of the knot. Locate converts a fraction of the length
 * to a piece and a distance along it, and the searches convert back by adding up the lengths of
 * the pieces they have passed.
 */
#include "core/splines/curves/SegmentedSplineRuntimeComponent.h"

namespace Quovell::SegmentedSplineKnotRuntimeComponent {

constexpr float keptTurn = 5; // in degrees: corners with smaller turns are removed

// The knot must have been measured before, because both the number of pieces and the even spacing
// of the corners depend on its length and lookup table. A length of 2.3 gives 3 pieces, with
// corners at the fractions 0, 1/3, 2/3 and 1. `knotLength` receives the length of the simplified
// polyline, not that of the curve.
std::vector<SegmentSplinePoint> CalculateSegments(const ISplineKnot& knot, const SplineRuntimeComponent& spline,
                                                  float& knotLength) {
    const int knotIndex = spline.GetKnotIndex(knot), pieces = CeilToInt(knot.Length());
    if (knotIndex < 0) throw std::invalid_argument("knot handle is not part of given spline");
    std::vector<Vector3> corners;
    for (int i = 0; i <= pieces && pieces > 0; ++i)
        corners.push_back(spline.GetLocalPosFromLinearRatio({knotIndex, float(i) / pieces}));
    return OptimiseSegments(std::move(corners), knotLength);
}

// Adds up the turns since the last corner that was kept, so that many small turns can't add up to
// a large one unnoticed. If the turns are measured as 2, 2 and 2 degrees, the first two corners
// are removed (sums 2 and 4), and the third stays (sum 6). The first and last corners are not
// candidates for removal.
std::vector<SegmentSplinePoint> OptimiseSegments(std::vector<Vector3> corners, float& length) {
    float turned = 0;
    for (std::size_t middle = 1; middle + 1 < corners.size();) {
        turned += Angle(corners[middle] - corners[middle - 1], corners[middle + 1] - corners[middle]);
        if (turned < keptTurn) {
            // `middle` stays the same, since the next corner moves to this index. Its turn is then
            // measured from the straight line that replaces the two joined pieces.
            corners.erase(corners.begin() + middle);
        } else {
            ++middle;
            turned = 0;
        }
    }

    std::vector<SegmentSplinePoint> points;
    length = 0;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        // The last corner has no successor and is paired with itself, which gives it the length 0
        // and the inverse 0.
        const Vector3 from = corners[i], to = corners[std::min(i + 1, corners.size() - 1)];
        const Vector3 direction = Normalised(to - from);
        const float piece = Distance(from, to);
        // The two dot products are the positions of the piece's ends along its own direction.
        // FindNearestKnotPosition compares them with the same product for the position it searches
        // for.
        points.push_back({from, direction, Dot(from, direction), Dot(to, direction), piece, piece > 0 ? 1 / piece : 0});
        length += piece;
    }
    return points;
}

}

namespace Quovell::SegmentedSplineRuntimeComponent {
namespace {

using Polyline = std::span<const SegmentSplinePoint>;

// `piece` is the index of the corner where the piece starts, and `along` is the distance from that
// corner.
struct PlaceOnPolyline {
    std::size_t piece;
    float along;
};

// Finds the place at the fraction `share` (0 to 1) of the polyline from `knot` to the next knot. The polyline must have
// at least two corners.
PlaceOnPolyline Locate(const ISplineKnot& knot, float share) {
    const Polyline points = knot.SegmentSplinePoints();
    PlaceOnPolyline place{0, knot.Length() * share};
    // Stops at the last piece, because the last corner only ends a piece. With pieces of length 1,
    // 2 and 3 and a share of 0.5, the distance 3 becomes 2 after the first piece, so the place is
    // the end of the second piece.
    for (; place.piece + 2 < points.size() && place.along > points[place.piece].m_length; ++place.piece)
        place.along -= points[place.piece].m_length;
    // Rounding, or a knot length that differs from the sum of the pieces, could otherwise lead
    // beyond the end of the last piece.
    place.along = std::min(place.along, points[place.piece].m_length);
    return place;
}

// Accepts any index, so callers can ask about a neighbouring knot without checking the range.
// KnotAt would throw.
bool HasPieces(const ISplineRuntimeHandle& spline, int knotIndex) {
    return knotIndex >= 0 && knotIndex < spline.KnotCount() &&
           spline.KnotAt(knotIndex).SegmentSplinePoints().size() > 1;
}

// After the last piece of a segment comes the first piece of the next knot. At the end of the
// spline, the piece's own direction is returned, so the tangent doesn't turn there.
Vector3 DirectionAfter(const ISplineRuntimeHandle& spline, int knotIndex, std::size_t piece) {
    const Polyline points = spline.KnotAt(knotIndex).SegmentSplinePoints();
    if (piece + 2 < points.size()) return points[piece + 1].m_normalisedDirection;
    if (!HasPieces(spline, knotIndex + 1)) return points[piece].m_normalisedDirection;
    return spline.KnotAt(knotIndex + 1).SegmentSplinePoints().front().m_normalisedDirection;
}

}

Vector3 PointAlongSpline(const ISplineRuntimeHandle& spline, KnotT knotT) {
    const ISplineKnot& knot = spline.KnotAt(knotT.KnotIndex);
    if (!HasPieces(spline, knotT.KnotIndex)) return knot.Position();
    const auto [piece, along] = Locate(knot, knotT.T);
    const SegmentSplinePoint& start = knot.SegmentSplinePoints()[piece];
    return start.m_position + start.m_normalisedDirection * along;
}

PositionAndTangent PointAndTangentAlongSpline(const ISplineRuntimeHandle& spline, KnotT knotT) {
    if (!HasPieces(spline, knotT.KnotIndex)) knotT.KnotIndex += knotT.KnotIndex == 0 ? 1 : -1;
    if (!HasPieces(spline, knotT.KnotIndex)) return {};
    const ISplineKnot& knot = spline.KnotAt(knotT.KnotIndex);
    const auto [piece, along] = Locate(knot, knotT.T);
    const SegmentSplinePoint& start = knot.SegmentSplinePoints()[piece];
    // The tangent has the piece's own direction at its start and that of the following piece at
    // its end, so both pieces agree at their common corner. At a distance of 1 on a piece of
    // length 4, it has made a quarter of the turn.
    return {start.m_position + start.m_normalisedDirection * along,
            Slerp(start.m_normalisedDirection, DirectionAfter(spline, knotT.KnotIndex, piece),
                  along * start.m_lengthInverse)};
}

LightweightTransform PointAndRotationAlongSpline(const ISplineRuntimeHandle& spline, KnotT knotT) {
    const auto [position, tangent] = PointAndTangentAlongSpline(spline, knotT);
    // At the last knot, both up vectors come from the same knot.
    const int next = std::min(knotT.KnotIndex + 1, spline.KnotCount() - 1);
    const Vector3 up = Slerp(spline.KnotAt(knotT.KnotIndex).UpVector(), spline.KnotAt(next).UpVector(), knotT.T);
    return {position, LookRotation(tangent, up)};
}

// If the knot has no pieces, SqrDistance stays at largestFloat, so the result can't displace a
// real find.
NearestKnotPosition FindNearestKnotPosition(const ISplineRuntimeHandle& spline, Vector3 position,
                                            std::optional<Vector3> planeNormal, int knotIndex) {
    const ISplineKnot& knot = spline.KnotAt(knotIndex);
    const Polyline points = knot.SegmentSplinePoints();
    NearestKnotPosition best{position, {knotIndex, 0}};
    float passed = 0;
    for (std::size_t i = 0; i + 1 < points.size(); passed += points[i++].m_length) {
        const SegmentSplinePoint& start = points[i];
        // Projects the position onto the piece. If the ends lie at 2 and 6 along the direction and
        // the position at 3, the share is 0.25.
        const float share =
            InverseLerp(start.m_startDotDirection, start.m_endDotDirection, Dot(position, start.m_normalisedDirection));
        const Vector3 point = Lerp(start.m_position, points[i + 1].m_position, share);
        const float sqrDistance = SquaredLength(ProjectOnPlane(point - position, planeNormal.value_or(Vector3())));
        // Assumes that the distance first falls and then rises. A later piece that comes near
        // again is not found.
        if (sqrDistance > best.SqrDistance) break;
        best = {point, {knotIndex, (passed + start.m_length * share) * knot.LengthInverse()}, sqrDistance};
    }
    return best;
}

NearestKnotPosition FindNearestSplinePosition(const ISplineRuntimeHandle& spline, Vector3 position,
                                              std::optional<Vector3> planeNormal, int startKnot) {
    NearestKnotPosition best;
    // A negative `startKnot` becomes 0. The backward loop then has nothing to do, and the forward
    // loop covers all segments.
    const int first = std::max(std::min(startKnot, spline.KnotCount() - 1), 0);
    for (int index = first - 1; index >= 0; --index) {
        const NearestKnotPosition found = FindNearestKnotPosition(spline, position, planeNormal, index);
        if (found.SqrDistance > best.SqrDistance) break;
        if (found.SqrDistance < best.SqrDistance) best = found;
    }
    float previousT = 1;
    for (int index = first; index < spline.KnotCount() - 1; ++index) {
        const NearestKnotPosition found = FindNearestKnotPosition(spline, position, planeNormal, index);
        // If the nearest point of the previous segment was its end, the spline may still be
        // approaching the position, so the search goes on. The initial value 1 of previousT
        // ensures that the first segment is searched even if the backward loop has found a nearer
        // point.
        if (startKnot >= 0 && found.SqrDistance > best.SqrDistance && !AboutEqual(previousT, 1)) break;
        previousT = found.knotT.T;
        if (found.SqrDistance < best.SqrDistance) best = found;
    }
    return best;
}

FindAdjacentResult FindAdjacentKnotPosition(const ISplineRuntimeHandle& spline, Vector3 position, Vector3 forward,
                                            int knotIndex) {
    const ISplineKnot& knot = spline.KnotAt(knotIndex);
    const Polyline points = knot.SegmentSplinePoints();
    // Positive in front of the plane, negative behind it, and 0 on it.
    const auto ahead = [&](const SegmentSplinePoint& point) { return Dot(forward, point.m_position - position); };
    const auto at = [&](float share, bool hit) {
        return FindAdjacentResult{PointAlongSpline(spline, {knotIndex, share}), {knotIndex, share}, hit};
    };
    float passed = 0;
    for (std::size_t i = 0; i + 1 < points.size(); passed += points[i++].m_length) {
        const float from = ahead(points[i]), to = ahead(points[i + 1]);
        // Different signs, or a 0, mean that the piece crosses or touches the plane. With -1 at
        // the start and 3 at the end, the crossing is at a quarter of the piece. The first
        // crossing from the knot wins, even if a later one is nearer to `position`.
        if (from * to <= 0)
            return at((passed + InverseLerp(from, to, 0) * points[i].m_length) * knot.LengthInverse(), /*hit=*/true);
    }
    // Without a crossing, takes the end of the polyline that is nearer to the plane.
    const bool isBefore = points.empty() || std::abs(ahead(points.front())) <= std::abs(ahead(points.back()));
    return at(isBefore ? 0 : 1, /*hit=*/false);
}

}
