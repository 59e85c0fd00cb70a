/*
 * Limits rectangles to given bounds and cuts lines at rectangle edges. The ProjectToEdge for
 * rectangles tries the four edges in turn and uses each hit as the new end, so the line only gets
 * shorter and the last hit is the one nearest to the start.
 */
#include "spare/core/maths/RectExtensions.h"

namespace Quovell::RectExtensions {

void Clamp(Rect& rect, float minX, float maxX, float minY, float maxY) {
    rect.SetXMin(engine::Clamp(rect.x, minX, maxX));
    rect.SetYMin(engine::Clamp(rect.y, minY, maxY));
    rect.SetXMax(engine::Clamp(rect.XMax(), minX, maxX));
    rect.SetYMax(engine::Clamp(rect.YMax(), minY, maxY));
}

Vector2 ProjectToEdge(const Rect& rect, Vector2 start, Vector2 end) {
    for (const int axis : {0, 1})
        for (const Vector2& corner : {rect.Min(), rect.Max()}) end = ProjectToEdge(corner[axis], start, end, axis);
    return end;
}

Vector2 ProjectToEdge(float edge, Vector2 start, Vector2 end, int axis) {
    if (axis != 0 && axis != 1) throw std::out_of_range("A rectangle has the axes 0 and 1.");
    // From x = 2 to x = 10, an edge at 4 gives (4 - 2) / (10 - 2) = 0.25, a quarter of the way. A
    // line parallel to the edge divides by zero, and the resulting infinity or NaN fails the test
    // below, so `end` is returned.
    const float share = (edge - start[axis]) / (end[axis] - start[axis]);
    return share > 0 && share < 1 ? LerpUnclamped(start, end, share) : end;
}

}
