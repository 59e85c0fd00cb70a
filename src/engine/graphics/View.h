#pragma once
#include "engine/maths/Bounds.h"
#include <array>

namespace engine {

// The position and projection from which the scene is drawn: those of a camera, or of its mirror image below a water
// surface.
struct View {
    Matrix ViewProjection() const { return projection * worldToView; }
    // Returns the planes in this order: left, right, bottom, top, near, far. Their normals point inwards.
    std::array<Plane, 6> FrustumPlanes() const;
    View MirroredIn(const Plane& mirror) const;
    // Returns a view that shows only what is in front of the plane (oblique near-plane clipping).
    View ClippedBy(const Plane& plane) const;

    Matrix worldToView, projection;
    Vector3 position;
    Vector3 right = Direction::right, up = Direction::up, forward = Direction::forward;
    bool mirrored = false;
};

}
