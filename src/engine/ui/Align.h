#pragma once
#include "engine/base/Loader.h"

namespace engine {

// A position in a box. In the content files it is written in words: `top left`, `top`, `centre`, `right`, `bottom
// right`.
ENUMERATION(Align, TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight)
void LoadAuthored(Align& align, const Authored& data, Loader& loader);

// Returns which fraction of a box's free space is to the left of the content, and which fraction is above it. For
// example, TopRight gives (1, 0).
constexpr Vector2 RoomBefore(Align align) { return {float(int(align) % 3) / 2, float(int(align) / 3) / 2}; }

enum class Axis { Horizontal, Vertical };
inline constexpr Axis bothAxes[] = {Axis::Horizontal, Axis::Vertical};
inline float& Along(Vector2& vector, Axis axis) { return vector[int(axis)]; }
inline float Along(const Vector2& vector, Axis axis) { return vector[int(axis)]; }

// Space inside the edges of a box. In the content files it is one number for all sides, [horizontal, vertical] or
// [left, top, right, bottom].
struct Padding {
    float Before(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    float Both(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
    bool operator==(const Padding&) const = default;

    float left = 0, top = 0, right = 0, bottom = 0;

    DESCRIBE(Padding, void, left, top, right, bottom)
};
void LoadAuthored(Padding& padding, const Authored& data, Loader& loader);

}
