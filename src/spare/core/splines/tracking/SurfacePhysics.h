#pragma once
#include "core/splines/ribbon/IRibbon.h"

namespace Quovell {

// Where a ray meets a triangle. A cast replaces it only by a nearer one.
struct SurfaceHit {
    Vector3 point, normal;
    float distance = largestFloat;
    Vector3 barycentric;
    Ref<const ISurface> surface;
};

// Casts rays at surfaces. Only ribbons can be hit, and only from above.
namespace SurfacePhysics {

using Surfaces = std::span<const Ref<const ISurface>>;

bool Raycast(const Ray& ray, float distance, const ISurface& surface, SurfaceHit& hit, bool ignoreInactive);
std::optional<SurfaceHit> Raycast(const Ray& ray, float distance, Surfaces surfaces,
                                  Ref<const ISurface> surfaceToIgnore, bool ignoreInactive);
// The place on the surface that was hit.
inline SurfaceLocation LocationOf(const SurfaceHit& hit) {
    return hit.surface->FindNearestSurfaceLocationFromWorld(hit.point);
}

// The triangle must face the ray. A bidirectional ray also hits behind its origin, at a distance below 0.
std::optional<SurfaceHit> IntersectRayTriangle(const Ray& ray, bool bidirectional, Vector3 a, Vector3 b, Vector3 c);
bool TryGetCloserHitFromTriangle(const Ray& ray, bool bidirectional, SurfaceHit& hit, Vector3 a, Vector3 b, Vector3 c,
                                 float rayDistance);

}

namespace RibbonUtilities {

Vector3 GetSubKnotWorldPosition(const IRibbon& ribbon, int knotIndex, RibbonAlignment alignment);
// Against four flat triangles for each block: the curves between the knots are not followed.
std::optional<SurfaceHit> TryGetRaycastHit(const IRibbon& ribbon, const Ray& ray, float distance);

}
}
