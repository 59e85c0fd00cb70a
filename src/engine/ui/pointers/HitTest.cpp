#include "engine/ui/pointers/HitTest.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasList.h"
#include "engine/ui/Clipper.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/pointers/PointerSystem.h"
#include <ranges>

namespace engine {
namespace {

bool IsTouched(const Object& object, const Vector3& point) {
    const Ref<Graphic> graphic = FindActive<Graphic>(object);
    if (!graphic || !graphic->TakesTouches()) return false;
    const Rectangle& rectangle = graphic->GetRectangle();
    // Check the bounds too: if the object's scale is 0, ToLocal() returns the pivot for every point, so all points
    // would seem to be inside.
    if (!rectangle.WorldBounds().Contains(point) || !rectangle.GetRect().Contains(object.ToLocal(point))) return false;
    const std::optional<Rect> clip = Clipper::AreaAbove(object);
    return (!clip || clip->Contains(point)) && CanvasGroup::EffectOn(object).blocksTouches;
}

Ref<Object> TopmostIn(Object& object, const Vector3& point) {
    const PooledList<Ref<Object>> children = object.Children();
    for (const Ref<Object>& child : children | std::views::reverse) {
        if (!child->Active()) continue;
        if (const Ref<Canvas> canvas = child->Find<Canvas>();
            canvas && (!canvas->Active() || canvas->OverridesSorting()))
            continue;
        if (const Ref<Object> hit = TopmostIn(*child, point)) return hit;
    }
    return IsTouched(object, point) ? &object : nullptr;
}

bool IsNamed(const Object& object, std::string_view path) {
    const std::size_t slash = path.rfind('/');
    if (slash == std::string_view::npos) return object.Name() == path;
    return object.Name() == path.substr(slash + 1) && object.Parent() &&
           IsNamed(*object.Parent(), path.substr(0, slash));
}

}

Ref<Object> HitAt(Vector2 screenPoint) {
    const PooledList<Ref<Canvas>> canvases = Shared<CanvasList>().InDrawingOrder();
    for (const Ref<Canvas>& canvas : canvases | std::views::reverse)
        if (const Ref<Object> hit = TopmostIn(canvas->GetObject(), canvas->ScreenToWorld(screenPoint))) return hit;
    return {};
}

std::optional<Vector2> TouchPointOf(const Object& object) {
    const Ref<Rectangle> rectangle = object.Find<Rectangle>();
    const Ref<Canvas> canvas = Canvas::Above(object);
    if (!rectangle || !object.Active() || !canvas || !canvas->Shown()) return {};
    const Rect& box = rectangle->GetRect();
    constexpr Vector2 shares[] = {{0.5f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f}, {0.5f, 0.2f}, {0.5f, 0.8f}};
    for (const Vector2& share : shares) {
        const Vector2 point = rectangle->LocalToScreen(box.Min() + box.Size() * share);
        if (!Rect::FromMinMax({}, Screen::Size()).Contains(point)) continue;
        if (const Ref<Object> hit = HitAt(point); hit && hit->IsBelow(object)) return point;
    }
    return {};
}

std::optional<Vector2> FindTouchPoint(std::string_view name) {
    std::optional<Vector2> point;
    Scene::WalkAll(Include::Active, [&](const Object& object) {
        if (IsNamed(object, name)) point = TouchPointOf(object);
        return !point;
    });
    return point && PointerSystem::IgnoresTap(*point) ? std::nullopt : point;
}

}
