/*
 * Calculates an object's rectangle from its parent's, using anchors, offset, size and pivot, and
 * writes the result to the object's local position. Place() does this and continues with the
 * children if the rectangle has changed. It remembers the position it wrote, so that
 * MovedByOthers() can recognise a move made directly on the object. TakeOverMove() turns such a
 * move into a new offset and must run before Place(), which would otherwise put the object back.
 */
#include "engine/ui/Rectangle.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/Layout.h"
#include <ranges>

namespace engine {

REGISTER_TYPE(Rectangle);
DOWNLOADABLE(Rectangle);

namespace {

// The minimum and maximum anchors for each value of the key "at" in the content files. The pivot is set to the middle
// between the two anchors.
const struct NamedPlace {
    std::string_view name;
    Vector2 min, max;
} namedPlaces[] = {
    {"top left", {0, 1}, {0, 1}},
    {"top centre", {0.5f, 1}, {0.5f, 1}},
    {"top right", {1, 1}, {1, 1}},
    {"centre left", {0, 0.5f}, {0, 0.5f}},
    {"centre", {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"centre right", {1, 0.5f}, {1, 0.5f}},
    {"bottom left", {0, 0}, {0, 0}},
    {"bottom centre", {0.5f, 0}, {0.5f, 0}},
    {"bottom right", {1, 0}, {1, 0}},
    {"left", {0, 0}, {0, 1}},
    {"right", {1, 0}, {1, 1}},
    {"top", {0, 1}, {1, 1}},
    {"bottom", {0, 0}, {1, 0}},
    {"across", {0, 0.5f}, {1, 0.5f}},
    {"down", {0.5f, 0}, {0.5f, 1}},
    {"fill", {0, 0}, {1, 1}},
};

// Reports an unknown name to the loader, together with the valid names, and returns null.
const NamedPlace* FindPlace(const Authored& item, Loader& loader) {
    const auto* place = std::ranges::find(namedPlaces, item.text, &NamedPlace::name);
    if (place != std::end(namedPlaces)) return place;
    const auto names = namedPlaces | std::views::transform(&NamedPlace::name);
    loader.Unknown(item, "place", item.text, std::vector(names.begin(), names.end()));
    return nullptr;
}

// Converts a world point to a screen point. The object's canvas does the conversion.
Vector2 ToScreen(const Object& object, const Vector3& point) {
    const Ref<Canvas> canvas = Canvas::Above(object);
    return canvas ? canvas->WorldToScreen(point) : Vector2(point);
}

}

Rectangle& Rectangle::Of(Object& object) {
    if (const Ref<Rectangle> found = object.Find<Rectangle>()) return *found;
    Rectangle& added = object.Add<Rectangle>();
    // OnCreate() places the rectangle. The engine calls OnCreate() only for active objects, so call it here too. A
    // repeated call does nothing.
    added.OnCreate();
    return added;
}

Ref<Rectangle> Rectangle::ParentRectangle() const {
    const Ref<Object> parent = GetObject().Parent();
    return parent ? parent->Find<Rectangle>() : nullptr;
}

void Rectangle::SetAnchors(Vector2 min, Vector2 max) {
    if (min == m_anchorMin && max == m_anchorMax) return;
    TakeOverMove();
    m_anchorMin = min;
    m_anchorMax = max;
    Place();
}

// Includes a direct move that has not yet been taken over into m_offset.
Vector2 Rectangle::AnchoredPosition() const {
    return MovedByOthers() ? Vector2(GetObject().LocalPosition()) - m_anchorPoint : m_offset;
}

// The offset leads from the anchor point to the pivot. Corners (10, 10) and (110, 60) with a pivot
// of 0.5 give the size (100, 50) and the offset (60, 35). A direct move needs no taking over,
// since the offset is replaced completely.
void Rectangle::SetOffsets(Vector2 lowerLeft, Vector2 upperRight) {
    m_size = upperRight - lowerLeft;
    m_offset = lowerLeft + m_size * m_pivot;
    Place();
}

void Rectangle::FillParent() {
    m_anchorMin = Vector2(0);
    m_anchorMax = Vector2(1);
    SetOffsets({}, {});
}

void Rectangle::SetSize(Axis axis, float size) {
    Vector2 delta = m_size;
    // m_size is added to the distance between the anchors. If they are 300 apart, a size of 200 is
    // stored as -100.
    Along(delta, axis) = size - Along((m_anchorMax - m_anchorMin) * ParentRect().Size(), axis);
    SetSizeDelta(delta);
}

void Rectangle::SetSize(Vector2 size) { SetSizeDelta(size - (m_anchorMax - m_anchorMin) * ParentRect().Size()); }

void Rectangle::SetFromEdge(Axis axis, float inset, float size) {
    TakeOverMove();
    const bool fromLeft = axis == Axis::Horizontal;
    Along(m_anchorMin, axis) = Along(m_anchorMax, axis) = fromLeft ? 0 : 1;
    Along(m_size, axis) = size;
    // Vertically, the inset is measured down from the top edge, hence the minus signs. With an
    // inset of 20, a size of 100 and a pivot of 0.5, the offset is 70 from the left or -70 from
    // the top.
    Along(m_offset, axis) = fromLeft ? inset + size * m_pivot.x : -inset - size * (1 - m_pivot.y);
    Place();
}

std::array<Vector3, 4> Rectangle::WorldCorners() const {
    const Matrix& toWorld = GetObject().LocalToWorld();
    const auto corner = [&](float x, float y) { return TransformPoint(toWorld, {x, y, 0}); };
    // The order is lower left, upper left, upper right, lower right in local space.
    return {corner(m_rect.x, m_rect.y), corner(m_rect.x, m_rect.YMax()), corner(m_rect.XMax(), m_rect.YMax()),
            corner(m_rect.XMax(), m_rect.y)};
}

// The bounds are parallel to the world axes, so they are larger than a rectangle that is turned by
// 45 degrees. The z coordinates are dropped.
Rect Rectangle::WorldBounds() const {
    Vector2 min(infinity), max(-infinity);
    for (const Vector2 corner : WorldCorners()) {
        min = glm::min(min, corner);
        max = glm::max(max, corner);
    }
    return Rect::FromMinMax(min, max);
}

Vector2 Rectangle::LocalToScreen(Vector2 point) const { return ToScreen(GetObject(), GetObject().ToWorld({point, 0})); }

Vector2 Rectangle::ScreenToLocal(Vector2 point) const {
    const Ref<Canvas> canvas = Canvas::Above(GetObject());
    return GetObject().ToLocal(canvas ? canvas->ScreenToWorld(point) : Vector3(point, 0));
}

Rect Rectangle::ScreenBounds() const {
    const Rect bounds = WorldBounds();
    return Rect::FromMinMax(ToScreen(GetObject(), {bounds.Min(), 0}), ToScreen(GetObject(), {bounds.Max(), 0}));
}

// Checks ScreenBounds() too: if the object's scale is 0, ScreenToLocal() returns the pivot for every point, so every
// point would seem to be inside.
bool Rectangle::ContainsScreenPoint(Vector2 point) const {
    return ScreenBounds().Contains(point) && m_rect.Contains(ScreenToLocal(point));
}

bool Rectangle::LoadKey(const Authored& item, Loader& loader) {
    if (item.name == "at") {
        if (const NamedPlace* place = FindPlace(item, loader)) {
            m_anchorMin = place->min;
            m_anchorMax = place->max;
            m_pivot = (place->min + place->max) / 2.0f;
        }
        // The key counts as handled even if its value is unknown, because FindPlace() has already
        // reported that.
        return true;
    }
    if (item.name != "margins") return false;

    Padding margins;
    loader.Load(margins, item);
    const Vector2 lowerLeft(margins.left, margins.bottom);
    for (const Axis axis : bothAxes) {
        // Margins apply only along an axis on which the anchors are apart. They use the anchors
        // and pivot as they are now, so a later "at" would not be taken into account.
        if (Along(m_anchorMin, axis) == Along(m_anchorMax, axis)) continue;
        Along(m_size, axis) = -margins.Both(axis);
        // With margins of 10 on the left and 30 on the right and a pivot of 0.5, the size is -40
        // and the offset 10 - 20 = -10.
        Along(m_offset, axis) = Along(lowerLeft + m_size * m_pivot, axis);
    }
    return true;
}

void Rectangle::OnCreate() {
    if (m_isPlaced) return;
    // A position other than (0, 0) is kept, by calculating the offset from it.
    if (Vector2(GetObject().LocalPosition()) == Vector2()) Place();
    else StayWhereItIs();
}

void Rectangle::OnLoaded() {
    if (MovedByOthers()) StayWhereItIs();
    else Place();
}

void Rectangle::OnValuesWritten() {
    // If the offset was not among the changed values, a direct move is kept. A newly written
    // offset takes precedence over the move.
    if (m_offset == m_placedOffset) TakeOverMove();
    Place();
}

void Rectangle::OnHierarchyChanged(HierarchyChange change) {
    if (change == HierarchyChange::ParentKeepingWorld) {
        // The local position already fits the new parent here, so the offset is adapted to it.
        StayWhereItIs();
    } else if (change == HierarchyChange::Parent) {
        // m_anchorPoint still comes from the old parent, so an earlier direct move becomes the
        // right offset before Place() applies it to the new parent.
        TakeOverMove();
        Place();
    } else if (change == HierarchyChange::Children && GetObject().Active()) {
        Layout::NoteChildrenChanged(*this);
        Canvas::RedrawAbove(GetObject());
    }
}

void Rectangle::Write(Vector2& field, Vector2 value) {
    TakeOverMove();
    if (std::exchange(field, value) != value) Place();
}

Rect Rectangle::ParentRect() const {
    const Ref<Rectangle> parent = ParentRectangle();
    return parent ? parent->m_rect : Rect();
}

// With anchors at 0.25 and 0.75 and a pivot of 0.5, the point is in the middle: at 100 in a parent
// that reaches from 0 to 200.
Vector2 Rectangle::AnchorPoint(const Rect& parent) const {
    return parent.Min() + (m_anchorMin + (m_anchorMax - m_anchorMin) * m_pivot) * parent.Size();
}

// False before the first Place(), as m_placedAt is still empty. The comparison is exact, without a
// tolerance.
bool Rectangle::MovedByOthers() const { return m_placedAt && *m_placedAt != Vector2(GetObject().LocalPosition()); }

void Rectangle::TakeOverMove() {
    if (!MovedByOthers()) return;
    m_placedAt = GetObject().LocalPosition();
    // Both offsets are set, so that OnValuesWritten() doesn't mistake the taken-over move for a
    // newly written offset.
    m_placedOffset = m_offset = *m_placedAt - m_anchorPoint;
}

// Calculates the offset with which Place() arrives at the current position again.
void Rectangle::StayWhereItIs() {
    const Rect parent = ParentRect();
    m_offset = Vector2(GetObject().LocalPosition()) - AnchorPoint(parent);
    Place(parent);
}

void Rectangle::Place(const Rect& parent) {
    Object& object = GetObject();
    m_anchorPoint = AnchorPoint(parent);
    m_isPlaced = true;
    m_placedOffset = m_offset;
    m_placedAt = m_anchorPoint + m_offset;
    object.SetLocalPosition({*m_placedAt, object.LocalPosition().z});

    const Vector2 size = (m_anchorMax - m_anchorMin) * parent.Size() + m_size;
    // The rectangle is stored relative to the pivot, which is the local origin: a size of (100,
    // 50) and a pivot of (0.5, 0) give x = -50 and y = 0.
    const Rect before = std::exchange(m_rect, {-m_pivot.x * size.x, -m_pivot.y * size.y, size.x, size.y});
    // Children depend only on this local rectangle. If just the position has changed, they move
    // along with the object and the recursion ends here.
    if (m_rect == before) return;

    for (Ref<Object> child = object.FirstChild(); child; child = child->NextSibling()) {
        const Ref<Rectangle> inner = child->Find<Rectangle>();
        // Skip a child that has not been placed yet: it is still being loaded, and will place itself.
        if (!inner || !inner->m_isPlaced) continue;
        inner->TakeOverMove();
        inner->Place(m_rect);
    }
    // A new pivot changes m_rect but not the size. Then the layout needs no notice, but the
    // graphic's local vertices must still be made again.
    if (size != before.Size() && object.Active()) Layout::NoteResized(*this);
    if (const Ref<Graphic> graphic = object.Find<Graphic>()) graphic->MarkForRebuild();
}

}
