/*
 * Converts between the ways to name a place on a spline: a distance, a share of the length, a
 * world position and a surface location. The queries lead to a linear ratio, from which LocationAt
 * builds a SplineLocation with metadata. Searches run in local space, so world input is converted
 * first and transforms are converted back at the end. Changes are announced through two listener
 * lists.
 */
#include "core/splines/spline/ISpline.h"

namespace Quovell {

REGISTER_TYPE(ISpline);

// A location only stores a ratio and asks its spline for everything else, so m_spline must be set.
float SplineLocation::KnotDistance() const { return m_spline->KnotDistance(m_knotLinearRatio); }
float SplineLocation::SplineDistance() const { return m_spline->DistanceTo(m_knotLinearRatio); }

LightweightTransform SplineLocation::GetLocalTransform() const {
    return m_spline->GetLocalTransformFromLinearRatio(m_knotLinearRatio);
}

SplineLocation ISpline::GetSplineLocationFromDistance(float distance) const {
    return LocationAt(GetLinearRatioFromDistance(distance));
}

SplineLocation ISpline::FindNearestSplineLocation(Vector3 worldPosition) const {
    // The search returns a curve parameter T, which has to become a linear ratio before it can be
    // stored in a location.
    return LocationAt(GetLinearRatioFromKnotT(FindNearestSplinePosition(InverseTransformPoint(worldPosition)).knotT));
}

SplineLocation ISpline::FindAdjacentSplineLocation(Vector3 worldPosition, Vector3 worldForward) const {
    const FindAdjacentResult found =
        FindAdjacentSplinePosition(InverseTransformPoint(worldPosition), GetObject().DirectionToLocal(worldForward));
    return LocationAt(GetLinearRatioFromKnotT(found.knotT));
}

LightweightTransform ISpline::GetWorldTransformFromDistance(float distance) const {
    return ToWorld(GetLocalTransformFromLinearRatio(GetLinearRatioFromDistance(distance)));
}

LightweightTransform ISpline::GetWorldTransformFromSplineT(float share) const {
    // On a spline of length 20, a share of 0.25 is the distance 5.
    return GetWorldTransformFromDistance(Length() * share);
}

// `worldPosition` is a point of the spline. A spline has no width, so this point is also its left and right edge.
PositionBoundsInfo ISpline::CalculatePositionBoundsInfo(Vector3 worldPosition, const SplineLocation& location) const {
    const float distance = location.SplineDistance();
    // On a spline of length 10, distances below 0.1 or above 9.9 count as the end.
    const bool atEnd = distance < EndEdgeDistanceTolerance || distance > Length() - EndEdgeDistanceTolerance;
    return {0, 0, atEnd, worldPosition, worldPosition};
}

SurfaceLocation ISpline::GetSurfaceLocation(const SplineLocation& location) const {
    const LightweightTransform world = ToWorld(location.GetLocalTransform());
    const PositionBoundsInfo edges = CalculatePositionBoundsInfo(world.Location(), location);
    // The surface position has the distance along the spline as z, and x and y are 0.
    // FindNearestSurfaceLocationFromLocal reads z in the same way, so the position can be passed
    // back to it.
    return {this, {0, 0, location.SplineDistance()}, world.Location(), world.Orientation(), edges, location.m_metadata};
}

SurfaceLocation ISpline::FindNearestSurfaceLocationFromWorld(Vector3 worldPosition) const {
    return GetSurfaceLocation(FindNearestSplineLocation(worldPosition));
}

SurfaceLocation ISpline::FindNearestSurfaceLocationFromLocal(Vector3 surfacePosition) const {
    return GetSurfaceLocation(GetSplineLocationFromDistance(surfacePosition.z));
}

void ISpline::KnotsUpdated() {
    // Stamp before notifying, so that the stamp is already updated when the listeners run.
    Stamp();
    m_onKnotsUpdated();
}

// Call this on the spline being replaced, because its listeners are the ones that have to switch.
void ISpline::UpdateSplineType(ISpline& newSpline) {
    Stamp();
    m_onTypeChanged(newSpline);
}

}
