#pragma once
#include "core/Engine.h"

namespace Quovell::RectExtensions {

// The y axis points down, so the top edge has the smallest y.
inline Vector2 TopLeft(const Rect& rect) { return rect.Min(); }
inline Vector2 TopRight(const Rect& rect) { return {rect.XMax(), rect.y}; }
inline Vector2 BtmLeft(const Rect& rect) { return {rect.x, rect.YMax()}; }
inline Vector2 BtmRight(const Rect& rect) { return rect.Max(); }

// Returns the same area with a width and height that are not negative.
inline Rect Absolute(const Rect& rect) {
    return Rect::FromMinMax(glm::min(rect.Min(), rect.Max()), glm::max(rect.Min(), rect.Max()));
}
// True if `outer` contains all corners of `inner`. A point on the right or bottom edge of `outer` counts as outside, so
// no rectangle contains itself.
inline bool Contains(const Rect& outer, const Rect& inner) {
    return outer.Contains(inner.Min()) && outer.Contains(inner.Max());
}
inline bool ContainsPartial(const Rect& a, const Rect& b, bool allowInverse = false) {
    return allowInverse ? Absolute(a).Overlaps(Absolute(b)) : a.Overlaps(b);
}

// Adds the increment to the size and keeps the centre.
inline Rect Scale(const Rect& rect, Vector2 increment) {
    return {rect.x - increment.x / 2, rect.y - increment.y / 2, rect.width + increment.x, rect.height + increment.y};
}
inline Rect Scale(const Rect& rect, float factor) { return Scale(rect, rect.Size() * factor - rect.Size()); }
inline Rect ScaleInverse(const Rect& rect, float factor) { return Scale(rect, 1 / factor); }

// Moves each edge of the rectangle into the limits.
void Clamp(Rect& rect, float minX, float maxX, float minY, float maxY);
inline Vector2 ClampToEdge(const Rect& rect, Vector2 point) {
    return glm::min(glm::max(point, rect.Min()), rect.Max());
}
// Returns the point where the line from `start` to `end` first crosses an edge, or `end` if the line crosses no edge.
// Each edge counts as an infinitely long line.
Vector2 ProjectToEdge(const Rect& rect, Vector2 start, Vector2 end);
// Returns the point where the line from `start` to `end` crosses the line x = `edge` (axis 0) or y = `edge` (axis 1).
// Returns `end` if they don't cross.
Vector2 ProjectToEdge(float edge, Vector2 start, Vector2 end, int axis);

}
