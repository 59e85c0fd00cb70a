#pragma once
#include "core/splines/curves/SplineRuntimeComponent.h"

// Converts the curve between two knots to a polyline.
namespace Quovell::SegmentedSplineKnotRuntimeComponent {

// Returns a polyline with about one corner for each unit of length, simplified by OptimiseSegments. Returns an empty
// list if knot.Length() is 0.
std::vector<SegmentSplinePoint> CalculateSegments(const ISplineKnot& knot, const SplineRuntimeComponent& spline,
                                                  float& knotLength);
// Joins neighbouring pieces as long as their direction changes by less than 5 degrees in total.
std::vector<SegmentSplinePoint> OptimiseSegments(std::vector<Vector3> corners, float& length);

}

// Evaluates and searches splines that consist of polylines. For these splines, KnotT::T is not a curve parameter, but a
// fraction of the length from one knot to the next.
namespace Quovell::SegmentedSplineRuntimeComponent {

Vector3 PointAlongSpline(const ISplineRuntimeHandle& spline, KnotT knotT);
// Returns a point on the polyline, and its tangent. The tangent turns gradually, without jumps at the corners of the
// polyline.
PositionAndTangent PointAndTangentAlongSpline(const ISplineRuntimeHandle& spline, KnotT knotT);
LightweightTransform PointAndRotationAlongSpline(const ISplineRuntimeHandle& spline, KnotT knotT);

// Returns the point of the spline that is nearest to `position`. Searches only between the knot `knotIndex` and the
// next knot. Ignores distances in the direction of `planeNormal`.
NearestKnotPosition FindNearestKnotPosition(const ISplineRuntimeHandle& spline, Vector3 position,
                                            std::optional<Vector3> planeNormal, int knotIndex);
// Searches from `startKnot` in both directions, as long as the distance decreases. If `startKnot` is negative, searches
// all knots.
NearestKnotPosition FindNearestSplinePosition(const ISplineRuntimeHandle& spline, Vector3 position,
                                              std::optional<Vector3> planeNormal, int startKnot);
FindAdjacentResult FindAdjacentKnotPosition(const ISplineRuntimeHandle& spline, Vector3 position, Vector3 forward,
                                            int knotIndex);

}
