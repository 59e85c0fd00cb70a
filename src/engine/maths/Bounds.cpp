/*
 * Answers geometric questions about planes and axis-aligned boxes. Most box operations turn the
 * stored centre and half size into minimum and maximum corners, and the point versions pass a box
 * of zero size to the box versions. Each ray test returns a multiple of the ray's direction, ready
 * for Ray::PointAt.
 */
#include "engine/maths/Bounds.h"
#include <algorithm>

namespace engine {

Plane Plane::Through(Vector3 point, Vector3 normal) {
    normal = Normalised(normal);
    return {normal, -Dot(normal, point)};
}

std::optional<float> Plane::Raycast(const Ray& ray) const {
    const float approach = -Dot(normal, ray.direction);
    if (approach == 0) return {};
    // Works from both sides of the plane. From y = 6 with direction (0, -2, 0), the plane y = 0 is
    // at 6 / 2 = 3.
    const float along = SignedDistance(ray.origin) / approach;
    if (along < 0) return {};
    return along;
}

void Bounds::Include(Vector3 point) { Include(Bounds{point, {}}); }

void Bounds::Include(const Bounds& other) {
    *this = FromMinMax(glm::min(Min(), other.Min()), glm::max(Max(), other.Max()));
}

bool Bounds::Contains(Vector3 point) const { return Intersects({point, {}}); }

bool Bounds::Intersects(const Bounds& other) const {
    return glm::all(glm::lessThanEqual(Min(), other.Max())) && glm::all(glm::lessThanEqual(other.Min(), Max()));
}

Vector3 Bounds::ClosestPoint(Vector3 point) const { return glm::clamp(point, Min(), Max()); }

std::optional<float> Bounds::Raycast(const Ray& ray) const {
    const Vector3 toMin = Min() - ray.origin, toMax = Max() - ray.origin;
    // Starting at 0 cuts off whatever lies behind the origin.
    float enters = 0, leaves = infinity;
    for (int axis = 0; axis < 3; ++axis) {
        const float speed = ray.direction[axis];
        // Dividing by 0 would give NaN for an origin on a face.
        if (speed == 0) {
            if (toMin[axis] > 0 || toMax[axis] < 0) return {};
            continue;
        }
        const float atMin = toMin[axis] / speed, atMax = toMax[axis] / speed;
        enters = std::max(enters, std::min(atMin, atMax));
        leaves = std::min(leaves, std::max(atMin, atMax));
    }
    if (enters > leaves) return {};
    return enters;
}

Bounds Bounds::Transformed(const Matrix& matrix) const {
    Vector3 reach;
    // Each column is a transformed box axis. Absolute values add up the farthest reach of any
    // corner.
    for (int axis = 0; axis < 3; ++axis) reach += glm::abs(Vector3(matrix[axis]) * extents[axis]);
    return {TransformPoint(matrix, centre), reach};
}

bool Bounds::InsideOrTouching(std::span<const Plane> planes) const {
    return std::ranges::all_of(planes, [this](const Plane& plane) {
        // The second term is the box's reach along the normal, so this tests the corner farthest
        // in front.
        return plane.SignedDistance(centre) + Dot(glm::abs(plane.normal), extents) >= 0;
    });
}

}
