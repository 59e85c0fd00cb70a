#pragma once
#include "core/splines/KnotSurface.h"
#include "core/splines/curves/SplineRuntimeComponent.h"

namespace Quovell {

class ISpline;

// A place on a spline.
struct SplineLocation {
    float KnotDistance() const;
    float SplineDistance() const;
    LightweightTransform GetLocalTransform() const;

    Ref<const ISpline> m_spline;
    LinearRatio m_knotLinearRatio;
    SurfaceKnotMetadata m_metadata;
};

// A curve in the scene, whatever its variant. Operations with "Local" work in the space of its object.
class ISpline : public KnotSurface, public SplineRuntimeComponent {
public:
    static constexpr float EndEdgeDistanceTolerance = 0.1f;

    SplineType GetSplineType() const override { return m_splineType; }
    void SetSplineType(SplineType type) { m_splineType = type; }
    const MetadataGroups& GetMetadata() const override { return m_metadata; }

    SplineLocation GetSplineLocationFromDistance(float distance) const;
    SplineLocation FindNearestSplineLocation(Vector3 worldPosition) const;
    SplineLocation FindAdjacentSplineLocation(Vector3 worldPosition, Vector3 worldForward) const;
    LightweightTransform GetWorldTransformFromDistance(float distance) const;
    LightweightTransform GetWorldTransformFromSplineT(float share) const;

    PositionBoundsInfo CalculatePositionBoundsInfo(Vector3 worldPosition, const SplineLocation& location) const;
    SurfaceLocation GetSurfaceLocation(const SplineLocation& location) const;
    SurfaceLocation FindNearestSurfaceLocationFromWorld(Vector3 worldPosition) const override;
    SurfaceLocation FindNearestSurfaceLocationFromLocal(Vector3 surfacePosition) const override; // reads only z

    // Only the editable variant measures again.
    virtual void KnotsUpdated();
    // It is being replaced by that variant.
    void UpdateSplineType(ISpline& newSpline);
    Listeners<>& OnSplineKnotsUpdated() { return m_onKnotsUpdated; }
    Listeners<ISpline&>& OnSplineTypeChanged() { return m_onTypeChanged; }

protected:
    SplineLocation LocationAt(LinearRatio ratio) const { return {this, ratio, GetKnotMetadataFromLinearRatio(ratio)}; }

private:
    SplineType m_splineType = SplineType::CatmullRom;

    Listeners<> m_onKnotsUpdated;
    Listeners<ISpline&> m_onTypeChanged;

    DESCRIBE(ISpline, KnotSurface, m_splineType)
};

}
