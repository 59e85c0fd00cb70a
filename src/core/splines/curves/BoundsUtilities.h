#pragma once
#include "core/Engine.h"

// Carries boxes between an object's space and the world.
namespace Quovell::BoundsUtilities {

inline Bounds LocalToWorld(const Bounds& box, const Object& object) { return box.Transformed(object.LocalToWorld()); }
inline Bounds WorldToLocal(const Bounds& box, const Object& object) { return box.Transformed(object.WorldToLocal()); }

// From the highest corner to the lowest; z changes fastest.
inline void UpdateBoundsCorners(const Bounds& box, std::span<Vector3, 8> corners) {
    for (int i = 0; i < 8; ++i)
        corners[i] = box.centre + box.extents * Vector3(i & 4 ? -1 : 1, i & 2 ? -1 : 1, i & 1 ? -1 : 1);
}

}
