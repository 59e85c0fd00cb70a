/*
 * Answers the spline library's questions about a mesh collider from the collider's mesh and
 * object.
 */
#include "spare/run/track/scenery/MeshSurface.h"
#include "core/splines/curves/BoundsUtilities.h"

Quovell::SurfaceLocation MeshSurface::FindNearestSurfaceLocationFromWorld(Vector3) const {
    throw std::logic_error("A mesh cannot be searched for its nearest place.");
}

Quovell::SurfaceLocation MeshSurface::FindNearestSurfaceLocationFromLocal(Vector3) const {
    throw std::logic_error("A mesh has no coordinates across and along it.");
}

// The collider must have a mesh, because GetMesh() dereferences it. The mesh's bounds are local,
// so only a request for world space converts them.
Bounds MeshSurface::GetBoundingBox(bool inWorldSpace) const {
    const Bounds& box = GetMesh().GetBounds();
    return inWorldSpace ? Quovell::BoundsUtilities::LocalToWorld(box, m_collider->GetObject()) : box;
}
