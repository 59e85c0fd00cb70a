/*
 * Finds an object's visible area by intersecting the bounds of the active clippers above it, from
 * the root down. The object's own clipper doesn't count, because AreaAbove() starts at the parent.
 */
#include "engine/ui/Clipper.h"
#include "engine/ui/Canvas.h"

namespace engine {

REGISTER_TYPE(Clipper);
DOWNLOADABLE(Clipper);

std::optional<Rect> Clipper::AreaAbove(const Object& object) {
    const Ref<Object> parent = object.Parent();
    if (!parent) return {};
    const std::optional<Rect> above = AreaAbove(*parent);
    const Ref<Clipper> clipper = FindActive<Clipper>(*parent);
    return clipper ? clipper->Within(above) : above;
}

Rect Clipper::Within(const std::optional<Rect>& above) const {
    // The result isn't needed. But without this call, the engine wouldn't call OnMoved() when the object moves next.
    GetObject().LocalToWorld();
    const Rectangle& rectangle = GetRectangle();
    if (rectangle.Width() <= 0 || rectangle.Height() <= 0) return {};
    const Rect own = rectangle.WorldBounds();
    if (!above) return own;
    const Vector2 min = glm::max(own.Min(), above->Min());
    // If the areas don't overlap, the maximum is raised to the minimum, so the size becomes 0 and
    // not negative.
    return Rect::FromMinMax(min, glm::max(min, glm::min(own.Max(), above->Max())));
}

void Clipper::Redraw() { Canvas::RedrawAbove(GetObject()); }

}
