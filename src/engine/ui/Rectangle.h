#pragma once
#include "engine/maths/Rect.h"
#include "engine/scene/Object.h"
#include "engine/ui/Align.h"
#include <array>
#include <optional>

namespace engine {

// Returns the object's first component of type T if that component is active. Returns null otherwise.
template <class T> Ref<T> FindActive(const Object& object) {
    const Ref<T> found = object.Find<T>();
    return found && found->Active() ? found : nullptr;
}

// Base of components that react to changes of their object's Rectangle. Layout calls active components before the next
// frame is drawn. Several changes in a frame usually cause only one call.
class RectangleWatcher {
public:
    virtual void OnResized() {}
    virtual void OnChildrenChanged() {}

protected:
    ~RectangleWatcher() = default;
};

// The box of a user interface element, in canvas units with y up. Its anchors fix it to the Rectangle of the parent
// object.
// The component moves its object, so that the object's position is the pivot of the box.
class Rectangle final : public Component, public KeyReader {
public:
    // Returns the object's Rectangle. If there is none, adds a Rectangle of size 0 in the centre of the parent. An
    // object that has already been moved keeps its position.
    static Rectangle& Of(Object& object);
    static Rectangle& Of(const Component& component) { return Of(component.GetObject()); }
    Ref<Rectangle> ParentRectangle() const;

    // Anchors are fractions of the parent's size: (0, 0) is its bottom left corner, (1, 1) its top right.
    Vector2 AnchorMin() const { return m_anchorMin; }
    Vector2 AnchorMax() const { return m_anchorMax; }
    void SetAnchorMin(Vector2 anchor) { Write(m_anchorMin, anchor); }
    void SetAnchorMax(Vector2 anchor) { Write(m_anchorMax, anchor); }
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 Pivot() const { return m_pivot; }
    void SetPivot(Vector2 pivot) { Write(m_pivot, pivot); }
    // Returns the vector from the anchor point to the pivot. The anchor point is Lerp(AnchorMin(), AnchorMax(),
    // Pivot()).
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position) { Write(m_offset, position); }
    // Returns how much larger the rectangle is than the box between its anchors.
    Vector2 SizeDelta() const { return m_size; }
    void SetSizeDelta(Vector2 delta) { Write(m_size, delta); }

    // Returns the vector from AnchorMin to the lower left corner.
    Vector2 LowerLeftOffset() const { return AnchoredPosition() - m_size * m_pivot; }
    // Returns the vector from AnchorMax to the upper right corner.
    Vector2 UpperRightOffset() const { return AnchoredPosition() + m_size * (1.0f - m_pivot); }
    void SetLowerLeftOffset(Vector2 offset) { SetOffsets(offset, UpperRightOffset()); }
    void SetUpperRightOffset(Vector2 offset) { SetOffsets(LowerLeftOffset(), offset); }
    void SetOffsets(Vector2 lowerLeft, Vector2 upperRight);
    void FillParent();

    // Returns the rectangle in the object's local space, whose origin is the pivot.
    const Rect& GetRect() const { return m_rect; }
    Vector2 Size() const { return m_rect.Size(); }
    float Width() const { return m_rect.width; }
    float Height() const { return m_rect.height; }
    // Changes the size, but not the anchors and the position of the pivot.
    void SetSize(Axis axis, float size);
    void SetSize(Vector2 size);
    // Anchors the rectangle to the parent's left edge (horizontal axis) or top edge (vertical axis). `inset` is the
    // distance from that edge.
    void SetFromEdge(Axis axis, float inset, float size);

    // Returns bottom left, top left, top right, bottom right.
    std::array<Vector3, 4> WorldCorners() const;
    Rect WorldBounds() const;
    // Converts a point in the object's local space to screen pixels, counted from the bottom left.
    Vector2 LocalToScreen(Vector2 point = {}) const;
    Vector2 ScreenToLocal(Vector2 point) const;
    Rect ScreenBounds() const;
    bool ContainsScreenPoint(Vector2 point) const;

    bool LoadKey(const Authored& item, Loader& loader) override;

protected:
    void OnCreate() override;
    void OnLoaded() override;
    void OnValuesWritten() override;
    void OnHierarchyChanged(HierarchyChange change) override;

private:
    friend class Layout;

    void Write(Vector2& field, Vector2 value);
    Rect ParentRect() const;
    Vector2 AnchorPoint(const Rect& parent) const;
    bool MovedByOthers() const;
    void TakeOverMove();
    void StayWhereItIs();
    void Place() { Place(ParentRect()); }
    void Place(const Rect& parent);

    Vector2 m_anchorMin{0.5f}, m_anchorMax{0.5f}, m_pivot{0.5f};
    Vector2 m_offset, m_size;

    // The local position that Place() has set. If the object is anywhere else, it was moved directly, for example with
    // Object::SetPosition().
    std::optional<Vector2> m_placedAt;
    bool m_isPlaced = false;
    Vector2 m_placedOffset, m_anchorPoint;
    Rect m_rect;

    // Used only by Layout.
    bool m_awaitsLayout = false, m_resized = false, m_childrenChanged = false;
    int m_layoutRound = 0;

    // Object::Copy() copies these fields. Without m_placedAt, the copy of an object that was moved with
    // Object::SetPosition() would jump back to its place before the move.
    DESCRIBE(Rectangle, Component, m_anchorMin, m_anchorMax, m_pivot, m_offset, m_size, m_placedAt)
};

}
