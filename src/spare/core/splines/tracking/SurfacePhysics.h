#pragma once
#include "core/splines/ribbon/IRibbon.h"

namespace Quovell {

// The point where a ray hits a triangle.
struct SurfaceHit {
    Vector3 point, normal;
    float distance = largestFloat;
    Vector3 barycentric;
    Ref<const ISurface> surface;
};

// Casts rays at surfaces. Only ribbons can be hit, and only from above.
namespace SurfacePhysics {

using Surfaces = std::span<const Ref<const ISurface>>;

// Tests a single surface. If the ray hits the surface nearer than the old `hit`, replaces `hit` and returns true.
bool Raycast(const Ray& ray, float distance, const ISurface& surface, SurfaceHit& hit, bool ignoreInactive);
std::optional<SurfaceHit> Raycast(const Ray& ray, float distance, Surfaces surfaces,
                                  Ref<const ISurface> surfaceToIgnore, bool ignoreInactive);
inline SurfaceLocation LocationOf(const SurfaceHit& hit) {
    return hit.surface->FindNearestSurfaceLocationFromWorld(hit.point);
}

// Only hits a triangle that faces the ray. A bidirectional ray also hits triangles behind its origin, at a negative
// distance.
std::optional<SurfaceHit> IntersectRayTriangle(const Ray& ray, bool bidirectional, Vector3 a, Vector3 b, Vector3 c);
bool TryGetCloserHitFromTriangle(const Ray& ray, bool bidirectional, SurfaceHit& hit, Vector3 a, Vector3 b, Vector3 c,
                                 float rayDistance);

}

namespace RibbonUtilities {

Vector3 GetSubKnotWorldPosition(const IRibbon& ribbon, int knotIndex, RibbonAlignment alignment);
// Treats the ribbon as flat triangles between its knots. So the result is not exact where the ribbon is curved.
std::optional<SurfaceHit> TryGetRaycastHit(const IRibbon& ribbon, const Ray& ray, float distance);

}
}
