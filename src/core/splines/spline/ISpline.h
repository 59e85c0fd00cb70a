#pragma once
#include "core/splines/KnotSurface.h"
#include "core/splines/curves/SplineRuntimeComponent.h"

namespace Quovell {

class ISpline;

struct SplineLocation {
    float KnotDistance() const;
    float SplineDistance() const;
    LightweightTransform GetLocalTransform() const;

    Ref<const ISpline> m_spline;
    LinearRatio m_knotLinearRatio;
    SurfaceKnotMetadata m_metadata;
};

// Base of all splines in a scene. Functions with "Local" in their names use the local space of the spline's object.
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
    // Returns the location at the distance surfacePosition.z along the spline. Ignores x and y.
    SurfaceLocation FindNearestSurfaceLocationFromLocal(Vector3 surfacePosition) const override;

    // Notifies the listeners that knots have changed. An EditableSpline first recalculates its length.
    virtual void KnotsUpdated();
    // Notifies the listeners that `newSpline` replaces this spline.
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
