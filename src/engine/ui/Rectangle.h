#pragma once
#include "engine/maths/Rect.h"
#include "engine/scene/Object.h"
#include "engine/ui/Align.h"
#include <array>
#include <optional>

namespace engine {

// The first component of a class, unless it is switched off.
template <class T> Ref<T> FindActive(const Object& object) {
    const Ref<T> found = object.Find<T>();
    return found && found->Active() ? found : nullptr;
}

// For components that follow the rectangle of their object. Each notice comes once a layout round, while the component
// is active.
class RectangleWatcher {
public:
    virtual void OnResized() {}
    virtual void OnChildrenChanged() {}

protected:
    ~RectangleWatcher() = default;
};

// The box of an element on a screen, in canvas units with y up. It hangs on the rectangle of its parent and places its
// object: the local position is where the pivot stands. Everything derived is right in the statement after a write.
class Rectangle final : public Component, public KeyReader {
public:
    // That of the object, which gets one if it has none: a point in its parent's middle, or where the object was put.
    static Rectangle& Of(Object& object);
    static Rectangle& Of(const Component& component) { return Of(component.GetObject()); }
    Ref<Rectangle> ParentRectangle() const;

    // Shares of the parent, from its lower left corner.
    Vector2 AnchorMin() const { return m_anchorMin; }
    Vector2 AnchorMax() const { return m_anchorMax; }
    void SetAnchorMin(Vector2 anchor) { Write(m_anchorMin, anchor); }
    void SetAnchorMax(Vector2 anchor) { Write(m_anchorMax, anchor); }
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 Pivot() const { return m_pivot; }
    void SetPivot(Vector2 pivot) { Write(m_pivot, pivot); }
    // From the anchors to the pivot. It follows when somebody moves the object.
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position) { Write(m_offset, position); }
    // By how much it is larger than the box between its anchors.
    Vector2 SizeDelta() const { return m_size; }
    void SetSizeDelta(Vector2 delta) { Write(m_size, delta); }

    // From each anchor to its corner. Writing one leaves the other corner where it is.
    Vector2 LowerLeftOffset() const { return AnchoredPosition() - m_size * m_pivot; }
    Vector2 UpperRightOffset() const { return AnchoredPosition() + m_size * (1.0f - m_pivot); }
    void SetLowerLeftOffset(Vector2 offset) { SetOffsets(offset, UpperRightOffset()); }
    void SetUpperRightOffset(Vector2 offset) { SetOffsets(LowerLeftOffset(), offset); }
    void SetOffsets(Vector2 lowerLeft, Vector2 upperRight);
    void FillParent();

    // In the object's own space, whose origin is the pivot.
    const Rect& GetRect() const { return m_rect; }
    Vector2 Size() const { return m_rect.Size(); }
    float Width() const { return m_rect.width; }
    float Height() const { return m_rect.height; }
    // Anchors and pivot point stay.
    void SetSize(Axis axis, float size);
    void SetSize(Vector2 size);
    // Hangs it on the parent's left or top edge, that far inside and with that size.
    void SetFromEdge(Axis axis, float inset, float size);

    // Bottom left, top left, top right, bottom right.
    std::array<Vector3, 4> WorldCorners() const;
    Rect WorldBounds() const;
    // Screen points are pixels from the lower left.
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

    // What the last placing gave. The position goes into copies, so that they too see a move by others.
    std::optional<Vector2> m_placedAt;
    bool m_isPlaced = false;
    Vector2 m_placedOffset, m_anchorPoint;
    Rect m_rect;

    // Kept by the layout.
    bool m_awaitsLayout = false, m_resized = false, m_childrenChanged = false;
    int m_layoutRound = 0;

    DESCRIBE(Rectangle, Component, m_anchorMin, m_anchorMax, m_pivot, m_offset, m_size, m_placedAt)
};

}
