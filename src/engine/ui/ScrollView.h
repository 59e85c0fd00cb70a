#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

// Lets the player scroll its content by dragging or with the mouse wheel. After a drag, the content glides on, or
// springs back from beyond an end. It moves in real time, not in game time.
class ScrollView : public UiComponent, public PointerHandler {
public:
    Ref<Rectangle> Content() const { return m_content; }
    void SetContent(Ref<Rectangle> content) { m_content = content; }
    Rectangle& Viewport() const { return m_viewport ? *m_viewport : GetRectangle(); }
    // Active only while the content is larger than the viewport.
    Ref<Rectangle> ScrollBar() const { return m_scrollBar; }
    bool Scrolls(Axis axis) const { return axis == Axis::Horizontal ? m_horizontal : m_vertical; }
    void SetScrolls(Axis axis, bool scrolls) { (axis == Axis::Horizontal ? m_horizontal : m_vertical) = scrolls; }

    // 0 is left or bottom, 1 is right or top. The position is outside of this range while the content is pulled beyond
    // an end.
    Vector2 Position();
    float Position(Axis axis) { return Along(Position(), axis); }
    // Updates the layout, scrolls to the position, and stops all movement along the axes that scroll.
    void SetPosition(Vector2 position);
    void SetPosition(Axis axis, float position);
    CallbackList<Vector2>& OnScrolled() { return m_onScrolled; } // called at every change with the new position

    Vector2 Velocity() const { return m_velocity; } // of the content, in canvas units per second
    void SetVelocity(Vector2 velocity);
    // Returns whether the touched object glides with the content. The touch is then meant to stop it.
    bool IsStoppedBy(const Object& touched) const;
    void StopMovement() {
        m_velocity = {};
        m_wheelGoals = {};
    }
    bool Dragging() const { return m_finger.has_value(); }
    bool FollowsWheel() const { return m_wheelGoals[0] || m_wheelGoals[1]; }
    void SetWheelStep(float units) { m_wheelStep = units; } // distance for one notch of the mouse wheel

    PointerEvents Handles() const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

protected:
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    // The scroll state along one axis, in canvas units: the distance scrolled from the left or top, the largest
    // possible distance, and the size of the viewport.
    struct Travel {
        float Excess() const { return scrolled - Clamp(scrolled, 0, range); }
        float Share() const { return range > 0 ? scrolled / range : 0; }
        float scrolled = 0, range = 0, view = 0;
    };

    Travel TravelAlong(Axis axis) const;
    void ScrollTo(Axis axis, float scrolled);
    Rect BoxOf(const Rectangle& rectangle) const;
    void UpdateVelocity();
    void Glide(Axis axis, float seconds);
    void FollowWheel(Axis axis, float seconds);
    void ShowBar(Axis axis);
    void TellOfChange();

    Ref<Rectangle> m_content, m_viewport, m_scrollBar, m_scrollHandle;
    bool m_horizontal = false, m_vertical = true, m_inertia = true;
    CallbackList<Vector2> m_onScrolled;

    Vector2 m_velocity;
    float m_wheelStep = 250;
    std::array<std::optional<float>, 2> m_wheelGoals; // for each axis, where scrolling by mouse wheel will end
    std::optional<int> m_finger;
    Vector2 m_fingerAt, m_dragged; // finger position in this view; distance dragged in this frame
    // For each axis, the scroll range at the last SetPosition(). The content stays in place until the range changes or
    // the player scrolls.
    std::array<std::optional<float>, 2> m_setAtRange;
    // Scroll distances and ranges at the last call of OnScrolled(); if they change, it is called again.
    std::optional<Vector4> m_told;

    DESCRIBE(ScrollView, UiComponent, m_content, m_viewport, m_scrollBar, m_scrollHandle, m_horizontal, m_vertical,
             m_inertia, m_onScrolled)
};

}
