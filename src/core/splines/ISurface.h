#pragma once
#include "core/splines/metadata/MetadataGroups.h"
#include "engine/text/Date.h"

namespace Quovell {

class ISurface;

// How near a point is to the left and the right edge of a surface. The functions take thresholds as squared distances.
struct PositionBoundsInfo {
    bool OnLeftBounds(float threshold) const { return LeftBoundSqrDistance < threshold; }
    bool OnRightBounds(float threshold) const { return RightBoundSqrDistance < threshold; }
    bool OnLateralBounds(float threshold) const { return OnLeftBounds(threshold) || OnRightBounds(threshold); }

    float LeftBoundSqrDistance = 0, RightBoundSqrDistance = 0;
    bool AtEndEdge = false; // true at the start and at the end of the surface
    Vector3 LeftPosition, RightPosition;
};

struct SurfaceLocation {
    Ref<const ISurface> m_surface;
    Vector3 m_localPosition; // x: offset across the surface, z: distance along the surface
    Vector3 m_worldPosition;
    Quaternion m_worldRotation;
    PositionBoundsInfo m_positionBoundsInfo;
    SurfaceKnotMetadata m_metadata;
};

// Common interface of splines and ribbons. A spline counts as a surface too, although it is only a curve.
class ISurface {
public:
    // Returns the time of the last change to the spline or ribbon.
    virtual DateTime GetTimestamp() const = 0;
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
