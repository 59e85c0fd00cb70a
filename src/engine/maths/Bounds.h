#pragma once
#include "engine/maths/Maths.h"
#include <optional>
#include <span>

namespace engine {

struct Ray {
    Vector3 origin;
    Vector3 direction = Direction::forward; // distances along the ray count in its length

    Vector3 PointAt(float distance) const { return origin + direction * distance; }
};

// The points with Dot(normal, point) + distance = 0. The normal has length 1 and points to the inner side.
struct Plane {
    Vector3 normal = Direction::up;
    float distance = 0;

    static Plane Through(Vector3 point, Vector3 normal);

    float SignedDistance(Vector3 point) const { return Dot(normal, point) + distance; }
    // How far along the ray it is met; none when the ray runs beside it or away from it.
    std::optional<float> Raycast(const Ray& ray) const;
};

// A box along the axes. Its faces belong to it.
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
    // Adds to the size: half of it on either side.
    void Expand(Vector3 size) { extents += size * 0.5f; }
    void Expand(float size) { Expand(Vector3(size)); }

    bool Contains(Vector3 point) const;
    bool Intersects(const Bounds& other) const;
    Vector3 ClosestPoint(Vector3 point) const;
    float SquaredDistance(Vector3 point) const { return SquaredLength(point - ClosestPoint(point)); }
    // How far along the ray it is entered; 0 from inside.
    std::optional<float> Raycast(const Ray& ray) const;
    // The box around its eight corners, carried through the matrix.
    Bounds Transformed(const Matrix& matrix) const;
    // False only when it lies wholly on the outer side of one of them.
    bool InsideOrTouching(std::span<const Plane> planes) const;

    bool operator==(const Bounds&) const = default;
};

}
