#pragma once
#include "core/splines/curves/SplineRuntimeComponent.h"

// Turns a knot's curve into a polyline.
namespace Quovell::SegmentedSplineKnotRuntimeComponent {

// About one piece for each unit of length, then optimised; none for a knot without a length.
std::vector<SegmentSplinePoint> CalculateSegments(const ISplineKnot& knot, const SplineRuntimeComponent& spline,
                                                  float& knotLength);
// Joins pieces until they have turned by 5 degrees.
std::vector<SegmentSplinePoint> OptimiseSegments(std::vector<Vector3> corners, float& length);

}

// Evaluates and searches a spline of polylines, on which a parameter is a share of the length.
namespace Quovell::SegmentedSplineRuntimeComponent {

Vector3 PointAlongSpline(const ISplineRuntimeHandle& spline, KnotT knotT);
// The tangent turns evenly from one piece's direction to the next one's.
PositionAndTangent PointAndTangentAlongSpline(const ISplineRuntimeHandle& spline, KnotT knotT);
LightweightTransform PointAndRotationAlongSpline(const ISplineRuntimeHandle& spline, KnotT knotT);

// The first place from which the distance grows again. What lies along a plane normal does not count.
NearestKnotPosition FindNearestKnotPosition(const ISplineRuntimeHandle& spline, Vector3 position,
                                            std::optional<Vector3> planeNormal, int knotIndex);
// Both ways from the start knot, for as long as it comes nearer; over all knots from a start knot below 0.
NearestKnotPosition FindNearestSplinePosition(const ISplineRuntimeHandle& spline, Vector3 position,
                                              std::optional<Vector3> planeNormal, int startKnot);
FindAdjacentResult FindAdjacentKnotPosition(const ISplineRuntimeHandle& spline, Vector3 position, Vector3 forward,
                                            int knotIndex);

}
