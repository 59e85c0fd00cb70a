#pragma once
#include "core/splines/curves/ISplineKnot.h"
#include "core/splines/curves/SplineCommon.h"

namespace Quovell {

// All that makes a curve: its type and its knots.
class ISplineRuntimeHandle {
public:
    virtual SplineType GetSplineType() const = 0;
    virtual bool IsSegmented() const { return false; } // its knots have polylines
    virtual int KnotCount() const = 0;
    virtual const ISplineKnot& KnotAt(int knotIndex) const = 0; // throws for one that it lacks
    virtual const MetadataGroups& GetMetadata() const = 0;

protected:
    ~ISplineRuntimeHandle() = default;
};

struct NearestKnotPosition {
    Vector3 KnotPosition;
    KnotT knotT{-1, 0};
    float SqrDistance = largestFloat;
};

struct FindAdjacentResult {
    Vector3 KnotPosition;
    KnotT knotT{-1, 0};
    bool HitOnKnot = false; // the plane really crosses there
};

// A segment's box, and how far it was from the point of the last search.
struct KnotBounds {
    int KnotIndex = 0;
    float SqrDistanceToBounds = 0;
    Bounds bounds;
};
void SortKnotBounds(std::span<KnotBounds> boxes, Vector3 position); // the nearest first

// Keeps the best of several places beside a point: the nearest to its plane, and of equals the nearest to the point.
class AdjacentChoice {
public:
    AdjacentChoice(Vector3 position, Vector3 forward) : m_position(position), m_forward(forward) {}
    bool Prefers(Vector3 candidate); // to all earlier ones

private:
    Vector3 m_position, m_forward;
    float m_offPlane = largestFloat, m_sqrDistance = largestFloat;
};

// Measures, evaluates and searches a curve in its own space. The base of every spline, and of a ribbon's three.
class SplineRuntimeComponent : public ISplineRuntimeHandle {
public:
    static constexpr int SampleLUTSize = 2048;
    static constexpr float hitTolerance = 0.05f; // this near to a plane counts as on it

    // Knots. The three that answer with a pointer give none for a knot that it lacks.
    const ISplineKnot* GetKnot(int index) const { return index >= 0 && index < KnotCount() ? &KnotAt(index) : nullptr; }
    const ISplineKnot* GetHeadKnot() const { return GetKnot(0); }
    const ISplineKnot* GetBackKnot() const { return GetKnot(KnotCount() - 1); }
    int GetKnotIndex(const ISplineKnot& knot) const; // -1 for a stranger
    bool ContainsKnot(const ISplineKnot& knot) const { return GetKnotIndex(knot) >= 0; }
    const ISplineKnot* GetKnotBefore(const ISplineKnot& knot) const { return GetKnot(GetKnotIndex(knot) - 1); }
    const ISplineKnot* GetKnotAfter(const ISplineKnot& knot) const;

    // Lengths, as the knots were last measured.
    float Length() const { return GetCumulativeDistanceToKnot(KnotCount() - 1); }
    float LengthInverse() const { return Length() > 0 ? 1 / Length() : 0; }
    float GetCumulativeDistanceToKnot(int knotIndex) const; // with that knot's own segment
    float KnotDistance(LinearRatio ratio) const;
    float DistanceTo(LinearRatio ratio) const;
    LinearRatio GetLinearRatioFromDistance(float distance) const; // it stops at both ends
    LinearRatio GetLinearRatioFromKnotT(KnotT knotT) const;
    KnotT GetKnotTFromLinearRatio(LinearRatio ratio) const;
    // Between that entry of the knot's table and the next.
    static LinearRatio GetLinearRatioFromLerpT(const ISplineKnot& knot, KnotT knotT, int slot);

    // Places. A transform looks along the curve, and its up goes from one knot's to the next.
    SplineControlPoints GetControlsForKnots(int knot0Index, int knot1Index) const;
    Vector3 PointAlongSpline(float t, const SplineControlPoints& controls) const;
    PositionAndTangent PointAndTangentAlongSpline(float& tangentMagnitude, float t,
                                                  const SplineControlPoints& controls) const;
    Vector3 GetLocalPosFromKnotT(KnotT knotT) const;
    PositionAndTangent GetLocalPosAndTangentFromKnotT(KnotT knotT, bool reverse = false) const;
    LightweightTransform GetLocalTransformFromKnotT(KnotT knotT) const;
    Vector3 GetLocalPosFromLinearRatio(LinearRatio ratio) const;
    PositionAndTangent GetLocalPosAndTangentFromLinearRatio(LinearRatio ratio) const;
    LightweightTransform GetLocalTransformFromLinearRatio(LinearRatio ratio) const;
    Vector3 GetApproximateMidPoint() const;

    SurfaceKnotMetadata GetKnotMetadataFromDistance(float distance) const;
    SurfaceKnotMetadata GetKnotMetadataFromKnotT(KnotT knotT) const;
    SurfaceKnotMetadata GetKnotMetadataFromLinearRatio(LinearRatio ratio) const;

    // Measuring; safe on any thread. At the last knot the length is 0 and the table stays as it is.
    float RecalculateKnotLength(int knotIndex, std::vector<float>& table, int tableLength) const;
    Bounds RecalculateBounds() const;
    std::vector<KnotBounds> CreateKnotBounds() const;
    std::span<const KnotBounds> KnotBoundsList() const; // in the order of the last search
    void ClearKnotBounds() { m_knotBoundsList.clear(); }

    // Searches (SplineSearches.cpp). "Adjacent" is where the plane through the position, across the forward direction,
    // meets the curve. Without a segment they answer with the knot index -1.
    NearestKnotPosition FindNearestSplinePosition(Vector3 position) const;
    NearestKnotPosition FindNearestKnotPosition(Vector3 position, int knotIndex) const;
    // On the curve itself, also where polylines stand for it.
    NearestKnotPosition FindNearestKnotPositionOnSpline(Vector3 position, int knotIndex) const;
    float FindNearestPointOnSpline(Vector3 point, const SplineControlPoints& controls) const;
    FindAdjacentResult FindAdjacentSplinePosition(Vector3 position, Vector3 forward) const;
    FindAdjacentResult FindAdjacentKnotPosition(Vector3 position, Vector3 forward, int knotIndex) const;
    static Vector3 FindNearestLinePosition(Vector3 point, Vector3 lineOrigin, Vector3 lineEnd);
    static FindAdjacentResult FindAdjacentLinePosition(Vector3 position, Vector3 forward, Vector3 lineStart,
                                                       Vector3 lineEnd);

protected:
    ~SplineRuntimeComponent() = default;

private:
    SplineControlPoints ControlsOf(int knotIndex) const { return GetControlsForKnots(knotIndex, knotIndex + 1); }

    mutable std::vector<KnotBounds> m_knotBoundsList; // made when it is first needed
};

}
