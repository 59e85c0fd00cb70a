#pragma once
#include "engine/maths/Bounds.h"
#include <array>

namespace engine {

// From where and how the world is seen in one pass of drawing: by a camera, or in the mirror of water.
struct View {
    Matrix ViewProjection() const { return projection * worldToView; }
    // Left, right, bottom, top, near, far; the normals point inwards.
    std::array<Plane, 6> FrustumPlanes() const;
    View MirroredIn(const Plane& mirror) const;
    // With its near plane tilted into this one, so that only the plane's inner side is seen.
    View ClippedBy(const Plane& plane) const;

    Matrix worldToView, projection;
    Vector3 position;
    Vector3 right = Direction::right, up = Direction::up, forward = Direction::forward;
    bool mirrored = false;
};

}
