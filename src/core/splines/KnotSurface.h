#pragma once
#include "core/maths/LightweightTransform.h"
#include "core/splines/ISurface.h"

namespace Quovell {

struct StoredBounds : Bounds {
    StoredBounds(const Bounds& box = {}) : Bounds(box) {}
    DESCRIBE(StoredBounds, void, centre, extents)
};

// What all variants of splines and ribbons share. Each lies, at identity, on a child of the object of its holder.
class KnotSurface : public Component, public ISurface {
public:
    static constexpr int defaultLUTCount = 10;

    DateTime GetTimestamp() const override { return m_timestamp; }
    const MetadataGroups& GetSurfaceMetadata() const override { return m_metadata; }
    Bounds GetBoundingBox(bool inWorldSpace) const override;
    Vector3 TransformPoint(Vector3 point) const override { return GetObject().ToWorld(point); }
    Vector3 InverseTransformPoint(Vector3 point) const override { return GetObject().ToLocal(point); }
    bool IsActive() const override { return GetObject().Active(); }

    LightweightTransform Transform() const { return {GetObject().LocalPosition(), GetObject().LocalRotation()}; }
    // The entries of each knot's table of lengths.
    int LUTCount() const { return m_lutCount; }
    void SetLUTCount(int count) { m_lutCount = count; }

protected:
    LightweightTransform ToWorld(const LightweightTransform& local) const;
    void Stamp() { m_timestamp = DateTime::LocalNow(); }
    void CopySurfaceFrom(const KnotSurface& source);

    MetadataGroups m_metadata;
    StoredBounds m_boundingBox;
    int m_lutCount = defaultLUTCount;

private:
    DateTime m_timestamp; // not described: equal content must give equal bundles

    DESCRIBE(KnotSurface, Component, m_metadata, m_boundingBox, m_lutCount)
};

}
