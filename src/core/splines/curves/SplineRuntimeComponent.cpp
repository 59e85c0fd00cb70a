/*
 * Converts between three ways to give a place on a spline: a distance from its start, a fraction
 * of a segment's length, and a curve parameter. RecalculateKnotLength measures a segment and fills
 * the lookup table on which the last two conversions rely, so it has to run before they give
 * useful results. Points, transforms and metadata are then derived from the converted place.
 * Splines with polylines take the same path, but their knots have no table, so the fraction passes
 * through unchanged and the polyline functions evaluate it.
 */
#include "core/splines/curves/SplineRuntimeComponent.h"
#include "core/splines/curves/Bezier.h"
#include "core/splines/curves/CatmullRom.h"
#include "core/splines/curves/SegmentedSplineRuntimeComponent.h"

namespace Quovell {
namespace {

namespace Segmented = SegmentedSplineRuntimeComponent;

constexpr float boxMargin = 0.1f; // added to the size of the spline's bounding box
// added to the size of a segment's bounding box, as a fraction of its longest side
constexpr float knotBoxGrowth = 0.1f;
constexpr int knotBoxSamples = 100;

}

// Compares addresses, so a copy of a knot is not found.
int SplineRuntimeComponent::GetKnotIndex(const ISplineKnot& knot) const {
    for (int index = 0; index < KnotCount(); ++index)
        if (&KnotAt(index) == &knot) return index;
    return -1;
}

const ISplineKnot* SplineRuntimeComponent::GetKnotAfter(const ISplineKnot& knot) const {
    const int index = GetKnotIndex(knot);
    // The check is needed because -1 + 1 would give the first knot for a knot of another curve.
    // GetKnotBefore can do without it, as -2 is not a valid index either.
    return index < 0 ? nullptr : GetKnot(index + 1);
}

// Returns 0 for an index of -1. An index beyond the last knot makes KnotAt throw.
float SplineRuntimeComponent::GetCumulativeDistanceToKnot(int knotIndex) const {
    float distance = 0;
    for (int index = 0; index <= knotIndex; ++index) distance += KnotAt(index).Length();
    return distance;
}

float SplineRuntimeComponent::KnotDistance(LinearRatio ratio) const {
    const ISplineKnot* knot = GetKnot(ratio.KnotIndex);
    return knot ? knot->Length() * ratio.T : 0;
}

float SplineRuntimeComponent::DistanceTo(LinearRatio ratio) const {
    // With lengths 10, 20 and 30, the ratio {2, 0.5} gives 30 + 15 = 45. The limit keeps an index
    // beyond the end from throwing, so the result is the total length.
    return GetCumulativeDistanceToKnot(std::min(ratio.KnotIndex, KnotCount()) - 1) + KnotDistance(ratio);
}

LinearRatio SplineRuntimeComponent::GetLinearRatioFromDistance(float distance) const {
    if (distance <= 0 || KnotCount() < 2) return {};
    float passed = 0;
    for (int index = 0; index < KnotCount() - 1; ++index) {
        const float length = KnotAt(index).Length();
        // With lengths 10 and 20, the distance 15 gives {1, 0.25}. A segment of length 0 can't
        // meet this condition, because `distance` is at least `passed` here. So the division is
        // never by 0.
        if (distance < passed + length) return {index, (distance - passed) / length};
        passed += length;
    }
    return {KnotCount() - 2, 1};
}

LinearRatio SplineRuntimeComponent::GetLinearRatioFromKnotT(KnotT knotT) const {
    const ISplineKnot* knot = GetKnot(knotT.KnotIndex);
    if (!knot || knot->TLUT().empty()) return {knotT.KnotIndex, knotT.T};
    const std::span<const float> table = knot->TLUT();
    // Finds the last entry below T. If T is not above the first entry, there is none, and slot 0
    // is used.
    const int slot = std::max(int(std::ranges::lower_bound(table, knotT.T) - table.begin()) - 1, 0);
    return GetLinearRatioFromLerpT(*knot, knotT, slot);
}

// Inverse of GetKnotTFromLinearRatio. In the table 0, 0.3, 0.5, 0.7, the parameter 0.4 lies
// halfway between entries 1 and 2, so the fraction is 1.5 / 4 = 0.375. The table must not be
// empty.
LinearRatio SplineRuntimeComponent::GetLinearRatioFromLerpT(const ISplineKnot& knot, KnotT knotT, int slot) {
    const float inSlot = InverseLerp(knot.GetLUTValue(slot), knot.GetLUTValue(slot + 1), knotT.T);
    return {knotT.KnotIndex, (slot + inSlot) / knot.GetLUTLength()};
}

KnotT SplineRuntimeComponent::GetKnotTFromLinearRatio(LinearRatio ratio) const {
    const ISplineKnot* knot = GetKnot(ratio.KnotIndex);
    if (!knot || knot->TLUT().empty()) return {ratio.KnotIndex, ratio.T};
    const float place = Clamp01(ratio.T) * knot->TLUT().size();
    // For a ratio of 1, the slot is one past the last entry. GetLUTValue returns 1 there, so the
    // result is exactly the end of the segment.
    const int slot = TruncateToInt(place);
    return {ratio.KnotIndex, Lerp(knot->GetLUTValue(slot), knot->GetLUTValue(slot + 1), place - slot)};
}

SplineControlPoints SplineRuntimeComponent::GetControlsForKnots(int knot0Index, int knot1Index) const {
    const ISplineKnot &from = KnotAt(knot0Index), &to = KnotAt(knot1Index);
    if (GetSplineType() == SplineType::Bezier)
        return {from.Position(), from.WorldControlPointNext(), to.WorldControlPointPrev(), to.Position()};
    // A Catmull-Rom segment also needs the knots before and after it. At the ends of the spline,
    // where one is missing, the end knot is used twice.
    return {KnotAt(std::max(knot0Index - 1, 0)).Position(), from.Position(), to.Position(),
            KnotAt(std::min(knot1Index + 1, KnotCount() - 1)).Position()};
}

Vector3 SplineRuntimeComponent::PointAlongSpline(float t, const SplineControlPoints& controls) const {
    return GetSplineType() == SplineType::Bezier ? Bezier::PointAlongSpline(t, controls)
                                                 : CatmullRom::PointAlongSpline(t, controls);
}

PositionAndTangent SplineRuntimeComponent::PointAndTangentAlongSpline(float& tangentMagnitude, float t,
                                                                      const SplineControlPoints& controls) const {
    return GetSplineType() == SplineType::Bezier
               ? Bezier::PointAndTangentAlongSpline(tangentMagnitude, t, controls)
               : CatmullRom::PointAndTangentAlongSpline(tangentMagnitude, t, controls);
}

Vector3 SplineRuntimeComponent::GetLocalPosFromKnotT(KnotT knotT) const {
    return IsSegmented() ? Segmented::PointAlongSpline(*this, knotT)
                         : PointAlongSpline(knotT.T, ControlsOf(knotT.KnotIndex));
}

PositionAndTangent SplineRuntimeComponent::GetLocalPosAndTangentFromKnotT(KnotT knotT, bool reverse) const {
    float magnitude = 0;
    const auto [position, tangent] = IsSegmented()
                                         ? Segmented::PointAndTangentAlongSpline(*this, knotT)
                                         : PointAndTangentAlongSpline(magnitude, knotT.T, ControlsOf(knotT.KnotIndex));
    return {position, reverse ? -tangent : tangent};
}

LightweightTransform SplineRuntimeComponent::GetLocalTransformFromKnotT(KnotT knotT) const {
    if (IsSegmented()) return Segmented::PointAndRotationAlongSpline(*this, knotT);
    const auto [position, tangent] = GetLocalPosAndTangentFromKnotT(knotT);
    // Uses the fraction of the length rather than the curve parameter, so that the up vector
    // changes evenly along the segment. There must be a next knot, otherwise KnotAt throws. The
    // polyline version also accepts the last knot.
    const Vector3 up = Lerp(KnotAt(knotT.KnotIndex).UpVector(), KnotAt(knotT.KnotIndex + 1).UpVector(),
                            GetLinearRatioFromKnotT(knotT).T);
    return {position, LookRotation(tangent, up)};
}

Vector3 SplineRuntimeComponent::GetLocalPosFromLinearRatio(LinearRatio ratio) const {
    return GetLocalPosFromKnotT(GetKnotTFromLinearRatio(ratio));
}

PositionAndTangent SplineRuntimeComponent::GetLocalPosAndTangentFromLinearRatio(LinearRatio ratio) const {
    return GetLocalPosAndTangentFromKnotT(GetKnotTFromLinearRatio(ratio));
}

LightweightTransform SplineRuntimeComponent::GetLocalTransformFromLinearRatio(LinearRatio ratio) const {
    return GetLocalTransformFromKnotT(GetKnotTFromLinearRatio(ratio));
}

Vector3 SplineRuntimeComponent::GetApproximateMidPoint() const {
    return KnotCount() > 0 ? (GetHeadKnot()->Position() + GetBackKnot()->Position()) / 2.0f : Vector3();
}

// From the end of the spline onwards, the metadata is that of the last knot alone, not a blend
// with the knot before it. Without knots, the index is -1, and only the metadata of the spline is
// returned.
SurfaceKnotMetadata SplineRuntimeComponent::GetKnotMetadataFromDistance(float distance) const {
    return GetKnotMetadataFromLinearRatio(distance < Length() ? GetLinearRatioFromDistance(distance)
                                                              : LinearRatio{KnotCount() - 1, 0});
}

SurfaceKnotMetadata SplineRuntimeComponent::GetKnotMetadataFromKnotT(KnotT knotT) const {
    return GetKnotMetadataFromLinearRatio(GetLinearRatioFromKnotT(knotT));
}

SurfaceKnotMetadata SplineRuntimeComponent::GetKnotMetadataFromLinearRatio(LinearRatio ratio) const {
    const ISplineKnot *from = GetKnot(ratio.KnotIndex), *to = GetKnot(ratio.KnotIndex + 1);
    if (!from) return {GetMetadata()};
    // The last knot has no partner to blend with, so T is ignored.
    if (!to) return {GetMetadata(), from->GetMetadata()};
    return {GetMetadata(), from->GetMetadata(), to->GetMetadata(), ratio.T};
}

// First measures the distance reached at each of SampleLUTSize evenly spaced parameters, then
// looks up the parameter for evenly spaced distances. With a length of 8 and 4 entries, the
// entries belong to the distances 0, 2, 4 and 6. The end has no entry, since GetLUTValue supplies
// 1 there. For the last knot, `table` stays unchanged.
float SplineRuntimeComponent::RecalculateKnotLength(int knotIndex, std::vector<float>& table, int tableLength) const {
    if (knotIndex < 0 || knotIndex >= KnotCount() - 1) return 0;
    // A local copy, so the coefficients that CatmullRom caches in it are not shared with other
    // threads.
    const SplineControlPoints controls = ControlsOf(knotIndex);
    const auto lengthBetween = GetSplineType() == SplineType::Bezier ? &Bezier::CalculateSegmentLengthRecursive
                                                                     : &CatmullRom::CalculateSegmentLengthRecursive;
    constexpr float lastSample = SampleLUTSize - 1;
    std::array<float, SampleLUTSize> reached{};
    for (int i = 1; i < SampleLUTSize; ++i)
        reached[i] = reached[i - 1] + lengthBetween((i - 1) / lastSample, i / lastSample, controls);

    const float length = lengthBetween(0, 1, controls);
    table.assign(std::max(tableLength, 0), 0);
    for (int entry = 0; entry < tableLength && length > 0; ++entry) {
        // `reached` starts at 0 and doesn't decrease, as the binary search requires. Its first
        // element is not above any wanted distance, so the index below can't become negative.
        const auto beyond = std::ranges::upper_bound(reached, length * entry / tableLength);
        table[entry] = float(beyond - reached.begin() - 1) / SampleLUTSize;
    }
    return length;
}

Bounds SplineRuntimeComponent::RecalculateBounds() const {
    if (KnotCount() == 0) return {};
    // Starts with the last knot, because the loop leaves out t = 1: the end of each segment is the
    // start of the next one or the last knot.
    Bounds box{GetBackKnot()->Position()};
    for (int index = 0; index < KnotCount() - 1; ++index)
        for (const float t : {0.0f, 0.25f, 0.5f, 0.75f}) box.Include(GetLocalPosFromKnotT({index, t}));
    box.Expand(boxMargin);
    return box;
}

std::vector<KnotBounds> SplineRuntimeComponent::CreateKnotBounds() const {
    std::vector<KnotBounds> boxes;
    for (int index = 0; index < KnotCount() - 1; ++index) {
        // Samples the curve itself, even if the spline has polylines.
        const SplineControlPoints controls = ControlsOf(index);
        Bounds box{PointAlongSpline(0, controls)};
        for (int i = 1; i <= knotBoxSamples; ++i) box.Include(PointAlongSpline(float(i) / knotBoxSamples, controls));
        const Vector3 size = box.Size();
        // The box encloses only the samples, so the extra size leaves room for the curve between
        // them. If the longest side is 20, 2 is added.
        box.Expand(knotBoxGrowth * std::max({size.x, size.y, size.z}));
        boxes.push_back({index, 0, box});
    }
    return boxes;
}

std::span<const KnotBounds> SplineRuntimeComponent::KnotBoundsList() const {
    // Notices only a changed number of knots. After a knot has moved, ClearKnotBounds must be
    // called, or the old boxes stay in use. As this const method may rebuild the list, threads
    // mustn't call it at the same time.
    if (std::ssize(m_knotBoundsList) != KnotCount() - 1) m_knotBoundsList = CreateKnotBounds();
    return m_knotBoundsList;
}

}
