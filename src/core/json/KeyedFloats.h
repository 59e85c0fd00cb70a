#pragma once
#include "core/Engine.h"

namespace Quovell {

// Calls visit(key, float&) for each number of a vector, colour, rectangle or rotation. In JSON, these values are
// objects with one key for each number.
void ForEachKeyedFloat(const Shape& shape, void* field, const auto& visit) {
    if (shape.kind == Shape::Kind::Rotation) {
        Quaternion& rotation = *static_cast<Quaternion*>(field);
        visit("x", rotation.x);
        visit("y", rotation.y);
        visit("z", rotation.z);
        visit("w", rotation.w);
    } else {
        for (std::size_t i = 0; i < shape.keys.size(); ++i)
            visit(shape.keys.substr(i, 1), static_cast<float*>(field)[i]);
    }
}

}
