#pragma once
#include "engine/base/Loader.h"

namespace engine {

// A place in a box. Authored in words: `top left`, `top`, `centre`, `right`, `bottom right`.
ENUMERATION(Align, TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight)
void LoadAuthored(Align& align, const Authored& data, Loader& loader);

// The share of the free room that lies before the content: to its left, and above it.
constexpr Vector2 RoomBefore(Align align) { return {float(int(align) % 3) / 2, float(int(align) / 3) / 2}; }

enum class Axis { Horizontal, Vertical };
inline constexpr Axis bothAxes[] = {Axis::Horizontal, Axis::Vertical};
inline float& Along(Vector2& vector, Axis axis) { return vector[int(axis)]; }
inline float Along(const Vector2& vector, Axis axis) { return vector[int(axis)]; }

// Room inside the edges of a box. Authored as one number, [sides, top and bottom] or [left, top, right, bottom].
struct Padding {
    float Before(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    float Both(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
    bool operator==(const Padding&) const = default;

    float left = 0, top = 0, right = 0, bottom = 0;

    DESCRIBE(Padding, void, left, top, right, bottom)
};
void LoadAuthored(Padding& padding, const Authored& data, Loader& loader);

}
