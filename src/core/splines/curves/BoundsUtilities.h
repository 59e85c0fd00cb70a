#pragma once
#include "core/Engine.h"

// Converts boxes between the local space of an object and world space.
namespace Quovell::BoundsUtilities {

inline Bounds LocalToWorld(const Bounds& box, const Object& object) { return box.Transformed(object.LocalToWorld()); }
inline Bounds WorldToLocal(const Bounds& box, const Object& object) { return box.Transformed(object.WorldToLocal()); }

// Sets `corners` to the corners of the box, in the order (+x, +y, +z), (+x, +y, -z), (+x, -y, +z) ... (-x, -y, -z).
inline void UpdateBoundsCorners(const Bounds& box, std::span<Vector3, 8> corners) {
    for (int i = 0; i < 8; ++i)
        corners[i] = box.centre + box.extents * Vector3(i & 4 ? -1 : 1, i & 2 ? -1 : 1, i & 1 ? -1 : 1);
}

}
