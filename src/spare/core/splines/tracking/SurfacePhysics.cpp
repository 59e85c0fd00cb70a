/*
 * Casts rays at ribbons by testing the flat triangles between their knots. The test of several
 * surfaces calls the test of one, which rejects by type, activity and bounding box before it goes
 * through the triangles. A SurfaceHit holds the best result so far: its distance starts at the
 * largest float and shrinks with each nearer hit, and its surface stays null until something is
 * hit.
 */
#include "spare/core/splines/tracking/SurfacePhysics.h"

namespace Quovell::SurfacePhysics {

bool Raycast(const Ray& ray, float distance, const ISurface& surface, SurfaceHit& hit, bool ignoreInactive) {
    const auto* ribbon = dynamic_cast<const IRibbon*>(&surface);
    if (!ribbon || (ignoreInactive && !surface.IsActive())) return false;
    if (!surface.GetBoundingBox(/*inWorldSpace=*/true).Raycast(ray)) return false;
    const std::optional<SurfaceHit> found = RibbonUtilities::TryGetRaycastHit(*ribbon, ray, distance);
    if (!found || found->distance >= hit.distance) return false;
    hit = *found;
    return true;
}

std::optional<SurfaceHit> Raycast(const Ray& ray, float distance, Surfaces surfaces,
                                  Ref<const ISurface> surfaceToIgnore, bool ignoreInactive) {
    SurfaceHit hit;
    for (const Ref<const ISurface>& surface : surfaces)
        if (surface && surface != surfaceToIgnore) Raycast(ray, distance, *surface, hit, ignoreInactive);
    return hit.surface ? std::optional(hit) : std::nullopt;
}

// The Möller–Trumbore algorithm, with a single division at the end
std::optional<SurfaceHit> IntersectRayTriangle(const Ray& ray, bool bidirectional, Vector3 a, Vector3 b, Vector3 c) {
    const Vector3 normal = Cross(b - a, c - a), toOrigin = ray.origin - a;
    // A ray from 2 units above, straight down onto a triangle whose `normal` has length 1, has a
    // facing of 1 and a height of 2, so the distance is 2 / 1 = 2.
    const float facing = -Dot(normal, ray.direction), height = Dot(toOrigin, normal);
    // Also drops parallel rays and triangles without area, whose facing is 0, so nothing below
    // divides by 0.
    if (facing <= 0 || (height < 0 && !bidirectional)) return {};

    const Vector3 across = Cross(toOrigin, ray.direction);
    const float towardsB = Dot(c - a, across), towardsC = -Dot(b - a, across);
    // These weights are still multiplied by `facing`, so their sum is compared with it instead of
    // 1.
    if (towardsB < 0 || towardsC < 0 || towardsB + towardsC > facing) return {};
    const float distance = height / facing;
    return SurfaceHit{ray.PointAt(distance), Normalised(normal), distance,
                      Vector3(facing - towardsB - towardsC, towardsB, towardsC) / facing};
}

bool TryGetCloserHitFromTriangle(const Ray& ray, bool bidirectional, SurfaceHit& hit, Vector3 a, Vector3 b, Vector3 c,
                                 float rayDistance) {
    const std::optional<SurfaceHit> found = IntersectRayTriangle(ray, bidirectional, a, b, c);
    if (!found || found->distance >= std::min(rayDistance, hit.distance)) return false;
    // Clears hit.surface, as IntersectRayTriangle sets none, so the caller must set it again after
    // each success.
    hit = *found;
    return true;
}

}

namespace Quovell::RibbonUtilities {

Vector3 GetSubKnotWorldPosition(const IRibbon& ribbon, int knotIndex, RibbonAlignment alignment) {
    return ribbon.TransformPoint(ribbon.KnotAt(knotIndex, alignment).Position());
}

std::optional<SurfaceHit> TryGetRaycastHit(const IRibbon& ribbon, const Ray& ray, float distance) {
    using enum RibbonAlignment;
    SurfaceHit hit;
    const auto cast = [&](Vector3 a, Vector3 b, Vector3 c) {
        if (SurfacePhysics::TryGetCloserHitFromTriangle(ray, /*bidirectional=*/false, hit, a, b, c, distance))
            hit.surface = ribbon;
    };
    for (int block = 0; block < ribbon.KnotCount() - 1; ++block) {
        const auto near = [&](RibbonAlignment side) { return GetSubKnotWorldPosition(ribbon, block, side); };
        const auto far = [&](RibbonAlignment side) { return GetSubKnotWorldPosition(ribbon, block + 1, side); };
        // The order of the corners turns the normals upwards on a flat ribbon; with two of them
        // swapped, the triangle could only be hit from below.
        cast(far(Left), near(Center), near(Left));
        cast(far(Left), far(Center), near(Center));
        cast(near(Center), far(Center), far(Right));
        cast(far(Right), near(Right), near(Center));
    }
    return hit.surface ? std::optional(hit) : std::nullopt;
}

}
