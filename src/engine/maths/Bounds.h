#pragma once
#include "engine/maths/Maths.h"
#include <optional>
#include <span>

namespace engine {

struct Ray {
    Vector3 origin;
    // May have any length: distances along the ray are counted in units of this length.
    Vector3 direction = Direction::forward;

    Vector3 PointAt(float distance) const { return origin + direction * distance; }
};

// A plane: all points where Dot(normal, point) + distance is 0. The normal has length 1. The planes around a camera's
// view have normals that point inwards.
struct Plane {
    Vector3 normal = Direction::up;
    float distance = 0;

    static Plane Through(Vector3 point, Vector3 normal);

    float SignedDistance(Vector3 point) const { return Dot(normal, point) + distance; }
    // Returns the distance along the ray to the plane. Returns nothing if the ray is parallel to the plane or points
    // away from it.
    std::optional<float> Raycast(const Ray& ray) const;
};

// An axis-aligned box. Points on its faces are inside.
struct Bounds {
    Vector3 centre;
    Vector3 extents; // half the size

    static Bounds FromSize(Vector3 centre, Vector3 size) { return {centre, size * 0.5f}; }
    static Bounds FromMinMax(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }

    Vector3 Min() const { return centre - extents; }
    Vector3 Max() const { return centre + extents; }
    Vector3 Size() const { return extents * 2.0f; }

    void Include(Vector3 point);
    void Include(const Bounds& other);
    // Adds `size` to the size of the box, half of it on each side.
    void Expand(Vector3 size) { extents += size * 0.5f; }
    void Expand(float size) { Expand(Vector3(size)); }

    bool Contains(Vector3 point) const;
    bool Intersects(const Bounds& other) const;
    Vector3 ClosestPoint(Vector3 point) const;
    float SquaredDistance(Vector3 point) const { return SquaredLength(point - ClosestPoint(point)); }
    // Returns the distance along the ray at which it enters the box. Returns 0 if the ray starts inside, and nothing if
    // it misses the box.
    std::optional<float> Raycast(const Ray& ray) const;
    // Returns the axis-aligned box around the eight transformed corners.
    Bounds Transformed(const Matrix& matrix) const;
    // Returns false if the whole box lies behind one of the planes, on the side opposite to its normal. Otherwise
    // returns true.
    bool InsideOrTouching(std::span<const Plane> planes) const;

    bool operator==(const Bounds&) const = default;
};

}
