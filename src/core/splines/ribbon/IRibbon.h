#pragma once
#include "core/splines/KnotSurface.h"
#include "core/splines/curves/SplineRuntimeComponent.h"

namespace Quovell {

class IRibbon;
using IRibbonKnot = ISplineKnot;

ENUMERATION(RibbonAlignment, Left = -1, Center = 0, Right = 1)
// The order of the three sub-knots in a knot.
inline constexpr std::array ribbonAlignments{RibbonAlignment::Center, RibbonAlignment::Right, RibbonAlignment::Left};
int GetCacheIndexFromAlignment(RibbonAlignment alignment);

// One of the three curves of a ribbon: left, centre or right.
class RibbonSubSpline final : public SplineRuntimeComponent {
public:
    RibbonSubSpline(const IRibbon& ribbon, RibbonAlignment alignment) : m_ribbon(ribbon), m_alignment(alignment) {}

    RibbonAlignment Alignment() const { return m_alignment; }
    SplineType GetSplineType() const override;
    bool IsSegmented() const override;
    int KnotCount() const override;
    const ISplineKnot& KnotAt(int knotIndex) const override;
    const MetadataGroups& GetMetadata() const override;

private:
    const IRibbon& m_ribbon; // owns this object
    RibbonAlignment m_alignment;
};

// A position on or next to one of the three curves of a ribbon.
struct RibbonLocation {
    float KnotDistance() const;
    float RibbonDistance() const;
    LightweightTransform GetLocalTransform(bool ignoreOffset = false) const;

    Ref<const IRibbon> m_ribbon;
    RibbonAlignment m_alignment = RibbonAlignment::Center;
    LinearRatio m_knotLinearRatio;
    Vector3 m_localOffset; // offset from the curve's point at m_knotLinearRatio: x to the right, z forward
    PositionBoundsInfo m_positionBoundsInfo;
    SurfaceKnotMetadata m_metadata;
};

// A surface between a left and a right curve, with a third curve along its centre. The part between two knots is called
// a block.
class IRibbon : public KnotSurface {
public:
    virtual int KnotCount() const = 0;
    virtual const IRibbonKnot& KnotAt(int knotIndex, RibbonAlignment alignment) const = 0;
    virtual bool IsSegmented() const { return false; }

    const RibbonSubSpline& GetSubSpline(RibbonAlignment alignment) const;
    const RibbonSubSpline& operator[](RibbonAlignment alignment) const { return GetSubSpline(alignment); }
    const RibbonSubSpline& Centre() const { return GetSubSpline(RibbonAlignment::Center); }
    SplineType GetSplineType(RibbonAlignment alignment) const;
    void SetSplineTypes(SplineType centre, SplineType sides);
    float Length() const { return Centre().Length(); }
    float LengthInverse() const { return Centre().LengthInverse(); }
    // Returns null if there is no such knot.
    virtual const IRibbonKnot* GetKnot(int knotIndex, RibbonAlignment side) const {
        return (*this)[side].GetKnot(knotIndex);
    }
    const IRibbonKnot* GetHeadKnot(RibbonAlignment side) const { return (*this)[side].GetHeadKnot(); }
    const IRibbonKnot* GetBackKnot(RibbonAlignment side) const { return (*this)[side].GetBackKnot(); }

    // The functions from here to FindNearestSurfaceLocationFromLocal need a ribbon with at least two knots.
    RibbonLocation GetRibbonLocationFromDistance(float distance, RibbonAlignment alignment) const;
    RibbonLocation FindNearestRibbonLocation(Vector3 worldPosition, RibbonAlignment alignment) const;
    RibbonLocation FindAdjacentRibbonLocation(Vector3 worldPosition, Vector3 worldForward,
                                              RibbonAlignment alignment) const;
    LightweightTransform GetWorldTransformFromDistance(float distance) const;
    LightweightTransform GetWorldTransformFromRibbonT(float share) const;
    SurfaceLocation FindNearestSurfaceLocationFromWorld(Vector3 worldPosition) const override;
    SurfaceLocation FindNearestSurfaceLocationFromLocal(Vector3 surfacePosition) const override;

    // Notifies the listeners that knots have changed. An EditableRibbon first recalculates its length.
    virtual void KnotsUpdated();
    void BroadcastKnotsUpdated();
    // Notifies the listeners that `newRibbon` replaces this ribbon.
    void UpdateRibbonType(IRibbon& newRibbon);
    Listeners<>& OnRibbonKnotsUpdated() { return m_onKnotsUpdated; }
    Listeners<IRibbon&>& OnRibbonTypeChanged() { return m_onTypeChanged; }

protected:
    void ClearKnotSortStorage();

private:
    std::span<const KnotBounds> InitKnotSortStorage(Vector3 position) const;
    RibbonLocation LocationAt(LinearRatio ratio, RibbonAlignment alignment) const;
    RibbonLocation LocationBeside(KnotT knotT, RibbonAlignment alignment, Vector3 position) const;

    SplineType m_centerSplineType = SplineType::CatmullRom, m_sideSplineType = SplineType::CatmullRom;

    std::array<RibbonSubSpline, 3> m_subSplines{
        {{*this, ribbonAlignments[0]}, {*this, ribbonAlignments[1]}, {*this, ribbonAlignments[2]}}};
    // A bounding box for each part of the ribbon from one knot to the next. Each call of FindNearestRibbonLocation
    // sorts the boxes, the nearest first.
    mutable std::vector<KnotBounds> m_sortedKnots;
    Listeners<> m_onKnotsUpdated;
    Listeners<IRibbon&> m_onTypeChanged;

    DESCRIBE(IRibbon, KnotSurface, m_centerSplineType, m_sideSplineType)
};

}
