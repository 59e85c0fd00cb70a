/*
 * Lets a SegmentedSpline use the polyline searches of SegmentedSplineRuntimeComponent, with an
 * optional plane normal. One method takes world space and returns a location, the other works on
 * one knot in local space.
 */
#include "core/splines/spline/BakedSplines.h"
#include "core/splines/curves/SegmentedSplineRuntimeComponent.h"

namespace Quovell {

REGISTER_TYPE(InertSpline);
REGISTER_TYPE(SegmentedSpline);

SplineLocation SegmentedSpline::FindNearestSplineLocation(Vector3 worldPosition,
                                                          std::optional<Vector3> worldPlaneNormal,
                                                          int startKnot) const {
    // Without a normal, the search receives a zero vector. The normal is converted as a direction,
    // so the object's position doesn't affect it.
    const Vector3 normal = GetObject().DirectionToLocal(worldPlaneNormal.value_or(Vector3()));
    const NearestKnotPosition nearest = SegmentedSplineRuntimeComponent::FindNearestSplinePosition(
        *this, InverseTransformPoint(worldPosition), normal, startKnot);
    // The search returns a curve parameter, but locations store linear ratios.
    return LocationAt(GetLinearRatioFromKnotT(nearest.knotT));
}

NearestKnotPosition SegmentedSpline::FindNearestKnotPosition(Vector3 position, std::optional<Vector3> planeNormal,
                                                             int knotIndex) const {
    return SegmentedSplineRuntimeComponent::FindNearestKnotPosition(*this, position, planeNormal, knotIndex);
}

}
