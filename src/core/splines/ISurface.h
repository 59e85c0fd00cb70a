#pragma once
#include "core/splines/metadata/MetadataGroups.h"
#include "engine/text/Date.h"

namespace Quovell {

class ISurface;

// How near a place is to the edges of its surface. Thresholds are squared distances.
struct PositionBoundsInfo {
    bool OnLeftBounds(float threshold) const { return LeftBoundSqrDistance < threshold; }
    bool OnRightBounds(float threshold) const { return RightBoundSqrDistance < threshold; }
    bool OnLateralBounds(float threshold) const { return OnLeftBounds(threshold) || OnRightBounds(threshold); }

    float LeftBoundSqrDistance = 0, RightBoundSqrDistance = 0;
    bool AtEndEdge = false; // at its start or its end
    Vector3 LeftPosition, RightPosition;
};

struct SurfaceLocation {
    Ref<const ISurface> m_surface;
    Vector3 m_localPosition; // x across the surface, z the distance along it
    Vector3 m_worldPosition;
    Quaternion m_worldRotation;
    PositionBoundsInfo m_positionBoundsInfo;
    SurfaceKnotMetadata m_metadata;
};

// Something that points can be placed on: a spline, a ribbon, a mesh.
class ISurface {
public:
    virtual DateTime GetTimestamp() const = 0; // of the last change of its knots or its variant
    virtual const MetadataGroups& GetSurfaceMetadata() const = 0;
    virtual SurfaceLocation FindNearestSurfaceLocationFromWorld(Vector3 worldPosition) const = 0;
    virtual SurfaceLocation FindNearestSurfaceLocationFromLocal(Vector3 surfacePosition) const = 0;
    virtual Bounds GetBoundingBox(bool inWorldSpace) const = 0;
    virtual Vector3 TransformPoint(Vector3 point) const = 0;
    virtual Vector3 InverseTransformPoint(Vector3 point) const = 0;
    virtual bool IsActive() const = 0;

protected:
    ~ISurface() = default;
};

}
