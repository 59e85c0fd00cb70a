/*
 * Converts the box and local transforms of a surface to world space, and copies the stored surface
 * data between surfaces.
 */
#include "core/splines/KnotSurface.h"
#include "core/splines/curves/BoundsUtilities.h"

namespace Quovell {

REGISTER_TYPE(KnotSurface);

Bounds KnotSurface::GetBoundingBox(bool inWorldSpace) const {
    return inWorldSpace ? BoundsUtilities::LocalToWorld(m_boundingBox, GetObject()) : Bounds(m_boundingBox);
}

LightweightTransform KnotSurface::ToWorld(const LightweightTransform& local) const {
    return {TransformPoint(local.Location()), GetObject().Rotation() * local.Orientation()};
}

void KnotSurface::CopySurfaceFrom(const KnotSurface& source) {
    // The timestamp is not copied, so the destination keeps its own until Stamp is called.
    m_metadata = source.m_metadata;
    m_boundingBox = source.m_boundingBox;
    m_lutCount = source.m_lutCount;
}

}
