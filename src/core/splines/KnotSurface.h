/*
 * Holds what splines and ribbons have in common: metadata, a bounding box and the size of the
 * lookup tables. Point conversions and the active state come straight from the scene object, so
 * they follow it without any update here. Derived classes fill the protected fields and call Stamp
 * to record a change.
 */
#pragma once
#include "core/maths/LightweightTransform.h"
#include "core/splines/ISurface.h"

namespace Quovell {

// Adds a field description to Bounds, so that a box can be listed as a member in DESCRIBE.
struct StoredBounds : Bounds {
    StoredBounds(const Bounds& box = {}) : Bounds(box) {}
    DESCRIBE(StoredBounds, void, centre, extents)
};

// Base class of ISpline and IRibbon.
class KnotSurface : public Component, public ISurface {
public:
    static constexpr int defaultLUTCount = 10;

    DateTime GetTimestamp() const override { return m_timestamp; }
    const MetadataGroups& GetSurfaceMetadata() const override { return m_metadata; }
    Bounds GetBoundingBox(bool inWorldSpace) const override;
    Vector3 TransformPoint(Vector3 point) const override { return GetObject().ToWorld(point); }
    Vector3 InverseTransformPoint(Vector3 point) const override { return GetObject().ToLocal(point); }
    bool IsActive() const override { return GetObject().Active(); }

    // This is relative to the parent object, not to the world.
    LightweightTransform Transform() const { return {GetObject().LocalPosition(), GetObject().LocalRotation()}; }
    // Number of entries in the lookup table of each knot (see ISplineKnot::TLUT).
    int LUTCount() const { return m_lutCount; }
    // Only stores the number: it neither rebuilds existing tables nor updates the timestamp.
    void SetLUTCount(int count) { m_lutCount = count; }

protected:
    LightweightTransform ToWorld(const LightweightTransform& local) const;
    void Stamp() { m_timestamp = DateTime::LocalNow(); }
    void CopySurfaceFrom(const KnotSurface& source);

    MetadataGroups m_metadata;
    StoredBounds m_boundingBox;
    int m_lutCount = defaultLUTCount;

private:
    DateTime m_timestamp; // not saved in bundles, so that equal content gives identical files

    DESCRIBE(KnotSurface, Component, m_metadata, m_boundingBox, m_lutCount)
};

}
