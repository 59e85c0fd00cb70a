/*
 * Answers position queries on a ribbon, leaving curve maths to its three sub-splines and block
 * searches to RibbonRuntimeComponent. A search converts world input to local space, finds a block
 * and then a knot parameter on the chosen curve, and LocationBeside turns these into a
 * RibbonLocation. Surface queries build on this with the centre curve. Nearest searches share the
 * cache m_sortedKnots, which is refilled only when its size does not match the knot count, so code
 * that moves knots must clear it.
 */
#include "core/splines/ribbon/IRibbon.h"
#include "core/splines/ribbon/RibbonRuntimeComponent.h"

namespace Quovell {

REGISTER_TYPE(IRibbon);

// The index is the position in ribbonAlignments, not the enum value: Left is -1 in the enum but
// has index 2. A value outside the three throws.
int GetCacheIndexFromAlignment(RibbonAlignment alignment) {
    const auto found = std::ranges::find(ribbonAlignments, alignment);
    if (found == ribbonAlignments.end()) throw std::out_of_range(fmt::format("alignment: {}", int(alignment)));
    return int(found - ribbonAlignments.begin());
}

SplineType RibbonSubSpline::GetSplineType() const { return m_ribbon.GetSplineType(m_alignment); }
bool RibbonSubSpline::IsSegmented() const { return m_ribbon.IsSegmented(); }
int RibbonSubSpline::KnotCount() const { return m_ribbon.KnotCount(); }
const ISplineKnot& RibbonSubSpline::KnotAt(int knotIndex) const { return m_ribbon.KnotAt(knotIndex, m_alignment); }
const MetadataGroups& RibbonSubSpline::GetMetadata() const { return m_ribbon.GetSurfaceMetadata(); }

float RibbonLocation::KnotDistance() const { return (*m_ribbon)[m_alignment].KnotDistance(m_knotLinearRatio); }
float RibbonLocation::RibbonDistance() const { return (*m_ribbon)[m_alignment].DistanceTo(m_knotLinearRatio); }

LightweightTransform RibbonLocation::GetLocalTransform(bool ignoreOffset) const {
    LightweightTransform local = (*m_ribbon)[m_alignment].GetLocalTransformFromLinearRatio(m_knotLinearRatio);
    // The offset is stored in the curve's own axes, so it must be rotated before it is added.
    if (!ignoreOffset) local.SetLocation(local.Location() + local.Orientation() * m_localOffset);
    return local;
}

const RibbonSubSpline& IRibbon::GetSubSpline(RibbonAlignment alignment) const {
    return m_subSplines[GetCacheIndexFromAlignment(alignment)];
}

SplineType IRibbon::GetSplineType(RibbonAlignment alignment) const {
    return alignment == RibbonAlignment::Center ? m_centerSplineType : m_sideSplineType;
}

void IRibbon::SetSplineTypes(SplineType centre, SplineType sides) {
    m_centerSplineType = centre;
    m_sideSplineType = sides;
}

RibbonLocation IRibbon::LocationAt(LinearRatio ratio, RibbonAlignment alignment) const {
    // The metadata comes from the centre curve even when the location is on a side curve.
    return {this, alignment, ratio, {}, {}, Centre().GetKnotMetadataFromLinearRatio(ratio)};
}

RibbonLocation IRibbon::LocationBeside(KnotT knotT, RibbonAlignment alignment, Vector3 position) const {
    RibbonLocation location = LocationAt(GetSubSpline(alignment).GetLinearRatioFromKnotT(knotT), alignment);
    const LightweightTransform onCurve = location.GetLocalTransform();
    // Reverses the rotation in GetLocalTransform, so that the finished location leads back to
    // `position`. On an unrotated curve, the point (2, 0, 4) beside the curve point (0, 0, 4)
    // gives the offset (2, 0, 0).
    location.m_localOffset = Inverse(onCurve.Orientation()) * (position - onCurve.Location());
    return location;
}

RibbonLocation IRibbon::GetRibbonLocationFromDistance(float distance, RibbonAlignment alignment) const {
    return LocationAt(GetSubSpline(alignment).GetLinearRatioFromDistance(distance), alignment);
}

RibbonLocation IRibbon::FindNearestRibbonLocation(Vector3 worldPosition, RibbonAlignment alignment) const {
    const Vector3 position = InverseTransformPoint(worldPosition);
    const auto nearest =
        RibbonRuntimeComponent::FindNearestRibbonPosition(*this, position, InitKnotSortStorage(position));
    // The curve search is limited to the block found on the surface, so the knot parameter and the
    // surface point belong to the same part of the ribbon.
    const KnotT knotT = GetSubSpline(alignment).FindNearestKnotPosition(position, nearest.block).knotT;
    RibbonLocation location = LocationBeside(knotT, alignment, nearest.position);
    location.m_positionBoundsInfo = nearest.edges;
    return location;
}

RibbonLocation IRibbon::FindAdjacentRibbonLocation(Vector3 worldPosition, Vector3 worldForward,
                                                   RibbonAlignment alignment) const {
    const Vector3 position = InverseTransformPoint(worldPosition), forward = GetObject().DirectionToLocal(worldForward);
    const auto adjacent = RibbonRuntimeComponent::FindAdjacentRibbonPosition(*this, position, forward);
    const KnotT knotT = GetSubSpline(alignment).FindAdjacentKnotPosition(position, forward, adjacent.block).knotT;
    return LocationBeside(knotT, alignment, adjacent.position);
}

LightweightTransform IRibbon::GetWorldTransformFromDistance(float distance) const {
    return ToWorld(Centre().GetLocalTransformFromLinearRatio(Centre().GetLinearRatioFromDistance(distance)));
}

LightweightTransform IRibbon::GetWorldTransformFromRibbonT(float share) const {
    // A share of 0.25 on a ribbon of length 20 means distance 5.
    return GetWorldTransformFromDistance(Length() * share);
}

SurfaceLocation IRibbon::FindNearestSurfaceLocationFromWorld(Vector3 worldPosition) const {
    const RibbonLocation nearest = FindNearestRibbonLocation(worldPosition, RibbonAlignment::Center);
    const LightweightTransform world = ToWorld(nearest.GetLocalTransform());
    // Surface coordinates are x across the ribbon and z along it, with y fixed at 0. The forward
    // offset counts towards z: 0.5 beyond the curve point at distance 10 gives 10.5.
    const Vector3 onSurface(nearest.m_localOffset.x, 0, nearest.m_localOffset.z + nearest.RibbonDistance());
    return {this, onSurface, world.Location(), world.Orientation(), nearest.m_positionBoundsInfo, nearest.m_metadata};
}

SurfaceLocation IRibbon::FindNearestSurfaceLocationFromLocal(Vector3 surfacePosition) const {
    RibbonLocation wanted = GetRibbonLocationFromDistance(surfacePosition.z, RibbonAlignment::Center);
    // The z part is already used up as the distance along the curve, so only x and y remain as
    // offset.
    wanted.m_localOffset = {surfacePosition.x, surfacePosition.y, 0};
    const LightweightTransform world = ToWorld(wanted.GetLocalTransform());
    const RibbonLocation nearest = FindNearestRibbonLocation(world.Location(), RibbonAlignment::Center);
    // Only x, the bounds info and the metadata come from the search. The distance stays that of
    // the wanted location, and the world position keeps its height y.
    const Vector3 onSurface(nearest.m_localOffset.x, 0, wanted.RibbonDistance());
    return {this, onSurface, world.Location(), world.Orientation(), nearest.m_positionBoundsInfo, nearest.m_metadata};
}

std::span<const KnotBounds> IRibbon::InitKnotSortStorage(Vector3 position) const {
    // There is one box per block, so 5 knots need 4 boxes. A moved knot leaves the count unchanged
    // and is not noticed here; ClearKnotSortStorage has to force the refill.
    if (std::ssize(m_sortedKnots) != KnotCount() - 1) m_sortedKnots = RibbonRuntimeComponent::FillKnotBounds(*this);
    SortKnotBounds(m_sortedKnots, position);
    // The span views the shared cache, so the next search reorders it and a clear invalidates it.
    return m_sortedKnots;
}

void IRibbon::ClearKnotSortStorage() {
    m_sortedKnots.clear();
    // The sub-splines hold knot bounds of their own, which go stale at the same moment.
    for (RibbonSubSpline& curve : m_subSplines) curve.ClearKnotBounds();
}

void IRibbon::KnotsUpdated() {
    ClearKnotSortStorage();
    BroadcastKnotsUpdated();
}

void IRibbon::BroadcastKnotsUpdated() {
    Stamp();
    m_onKnotsUpdated();
}

// Call this on the ribbon being replaced, since its listeners are the ones told. Nothing is copied
// to the new ribbon here.
void IRibbon::UpdateRibbonType(IRibbon& newRibbon) {
    Stamp();
    m_onTypeChanged(newRibbon);
}

}
