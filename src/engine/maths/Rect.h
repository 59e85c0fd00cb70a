#pragma once
#include "engine/maths/Vector.h"

namespace engine {

// A rectangle, given by its minimum corner and its size. Points on the minimum edges are inside, points on the maximum
// edges are not.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static Rect FromMinMax(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }

    float XMax() const { return x + width; }
    float YMax() const { return y + height; }
    Vector2 Min() const { return {x, y}; }
    Vector2 Max() const { return {XMax(), YMax()}; }
    Vector2 Size() const { return {width, height}; }
    Vector2 Centre() const { return {x + width / 2, y + height / 2}; }

    // Moves the edge, while the opposite edge stays.
    void SetXMin(float edge) {
        width = XMax() - edge;
        x = edge;
    }
    void SetYMin(float edge) {
        height = YMax() - edge;
        y = edge;
    }
    void SetXMax(float edge) { width = edge - x; }
    void SetYMax(float edge) { height = edge - y; }

    bool Contains(Vector2 point) const { return point.x >= x && point.x < XMax() && point.y >= y && point.y < YMax(); }
    bool Overlaps(const Rect& other) const {
        return other.XMax() > x && other.x < XMax() && other.YMax() > y && other.y < YMax();
    }
    bool operator==(const Rect&) const = default;
};

}
