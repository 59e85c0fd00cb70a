#pragma once
#include "core/splines/curves/ISplineKnot.h"
#include "core/splines/curves/SplineCommon.h"

namespace Quovell {

// Interface of a curve: its type, its knots and its metadata.
class ISplineRuntimeHandle {
public:
    virtual SplineType GetSplineType() const = 0;
    virtual bool IsSegmented() const { return false; } // true if polylines replace the curves between the knots
    virtual int KnotCount() const = 0;
    virtual const ISplineKnot& KnotAt(int knotIndex) const = 0; // throws if there is no such knot
    virtual const MetadataGroups& GetMetadata() const = 0;

protected:
    ~ISplineRuntimeHandle() = default;
};

struct NearestKnotPosition {
    Vector3 KnotPosition;
    KnotT knotT{-1, 0};
    float SqrDistance = largestFloat;
};

// The point where a curve crosses a plane. If the curve doesn't cross the plane, HitOnKnot is false, and KnotPosition
// is only a point near the plane.
struct FindAdjacentResult {
    Vector3 KnotPosition;
    KnotT knotT{-1, 0};
    bool HitOnKnot = false;
};

// The bounding box of one segment of a curve or ribbon. SqrDistanceToBounds is the squared distance between the box and
// the position that was passed to SortKnotBounds.
struct KnotBounds {
    int KnotIndex = 0;
    float SqrDistanceToBounds = 0;
    Bounds bounds;
};
void SortKnotBounds(std::span<KnotBounds> boxes, Vector3 position); // sorts by distance, the nearest first

// Finds the point nearest to a plane. Call Prefers for each point: it returns true if the point is the best so far.
class AdjacentChoice {
public:
    // Prefers() compares points by their distance to a plane. The plane goes through `position` and has the normal
    // `forward`.
    AdjacentChoice(Vector3 position, Vector3 forward) : m_position(position), m_forward(forward) {}
    bool Prefers(Vector3 candidate);

private:
    Vector3 m_position, m_forward;
    float m_offPlane = largestFloat, m_sqrDistance = largestFloat;
};

// Measures, evaluates and searches a curve in its local space. Base of all splines, and of the three curves of a
// ribbon.
class SplineRuntimeComponent : public ISplineRuntimeHandle {
public:
    static constexpr int SampleLUTSize = 2048;
    static constexpr float hitTolerance = 0.05f; // points nearer than this to a plane count as on the plane

    const ISplineKnot* GetKnot(int index) const { return index >= 0 && index < KnotCount() ? &KnotAt(index) : nullptr; }
    const ISplineKnot* GetHeadKnot() const { return GetKnot(0); }
    const ISplineKnot* GetBackKnot() const { return GetKnot(KnotCount() - 1); }
    int GetKnotIndex(const ISplineKnot& knot) const; // -1 if the knot belongs to another curve
    bool ContainsKnot(const ISplineKnot& knot) const { return GetKnotIndex(knot) >= 0; }
    const ISplineKnot* GetKnotBefore(const ISplineKnot& knot) const { return GetKnot(GetKnotIndex(knot) - 1); }
    const ISplineKnot* GetKnotAfter(const ISplineKnot& knot) const;

    // Returns the length that was last measured. If knots have moved since then, it is out of date.
    float Length() const { return GetCumulativeDistanceToKnot(KnotCount() - 1); }
    float LengthInverse() const { return Length() > 0 ? 1 / Length() : 0; }
    // Includes the segment that starts at the knot, so this is the distance to the knot `knotIndex` + 1.
    float GetCumulativeDistanceToKnot(int knotIndex) const;
    float KnotDistance(LinearRatio ratio) const;
    float DistanceTo(LinearRatio ratio) const;
    LinearRatio GetLinearRatioFromDistance(float distance) const; // clamps `distance` to the range from 0 to Length()
    LinearRatio GetLinearRatioFromKnotT(KnotT knotT) const;
    KnotT GetKnotTFromLinearRatio(LinearRatio ratio) const;
    // Converts the curve parameter `knotT` to a fraction of the segment's length. `slot` is the index of the last entry
    // below `knotT` in the lookup table knot.TLUT().
    static LinearRatio GetLinearRatioFromLerpT(const ISplineKnot& knot, KnotT knotT, int slot);

    SplineControlPoints GetControlsForKnots(int knot0Index, int knot1Index) const;
    Vector3 PointAlongSpline(float t, const SplineControlPoints& controls) const;
    PositionAndTangent PointAndTangentAlongSpline(float& tangentMagnitude, float t,
                                                  const SplineControlPoints& controls) const;
    Vector3 GetLocalPosFromKnotT(KnotT knotT) const;
    PositionAndTangent GetLocalPosAndTangentFromKnotT(KnotT knotT, bool reverse = false) const;
    // The transform looks along the curve. Its up vector is interpolated between the knots on both sides.
    LightweightTransform GetLocalTransformFromKnotT(KnotT knotT) const;
    Vector3 GetLocalPosFromLinearRatio(LinearRatio ratio) const;
    PositionAndTangent GetLocalPosAndTangentFromLinearRatio(LinearRatio ratio) const;
    LightweightTransform GetLocalTransformFromLinearRatio(LinearRatio ratio) const;
    Vector3 GetApproximateMidPoint() const;

    SurfaceKnotMetadata GetKnotMetadataFromDistance(float distance) const;
    SurfaceKnotMetadata GetKnotMetadataFromKnotT(KnotT knotT) const;
    SurfaceKnotMetadata GetKnotMetadataFromLinearRatio(LinearRatio ratio) const;

    // Returns the length from this knot to the next. Fills `table`, which converts distances to curve parameters. May
    // run on any thread.
    float RecalculateKnotLength(int knotIndex, std::vector<float>& table, int tableLength) const;
    Bounds RecalculateBounds() const;                 // may run on any thread
    std::vector<KnotBounds> CreateKnotBounds() const; // may run on any thread
    // Bounding boxes of all segments. Each call of FindNearestSplinePosition changes their order.
    std::span<const KnotBounds> KnotBoundsList() const;
    void ClearKnotBounds() { m_knotBoundsList.clear(); }

    // Returns the nearest point on the curve. If the curve has no segments, the returned knot index is -1.
    NearestKnotPosition FindNearestSplinePosition(Vector3 position) const;
    NearestKnotPosition FindNearestKnotPosition(Vector3 position, int knotIndex) const;
    // Searches the exact curve, even if the spline has a polyline that approximates the curve.
    NearestKnotPosition FindNearestKnotPositionOnSpline(Vector3 position, int knotIndex) const;
    float FindNearestPointOnSpline(Vector3 point, const SplineControlPoints& controls) const;
    // Returns the point where the curve crosses the plane through `position` with the normal `forward`. Without a
    // crossing, returns the knot nearest to the plane.
    FindAdjacentResult FindAdjacentSplinePosition(Vector3 position, Vector3 forward) const;
    FindAdjacentResult FindAdjacentKnotPosition(Vector3 position, Vector3 forward, int knotIndex) const;
    static Vector3 FindNearestLinePosition(Vector3 point, Vector3 lineOrigin, Vector3 lineEnd);
    static FindAdjacentResult FindAdjacentLinePosition(Vector3 position, Vector3 forward, Vector3 lineStart,
                                                       Vector3 lineEnd);

protected:
    ~SplineRuntimeComponent() = default;

private:
    SplineControlPoints ControlsOf(int knotIndex) const { return GetControlsForKnots(knotIndex, knotIndex + 1); }

    mutable std::vector<KnotBounds> m_knotBoundsList; // created when first needed
};

}
