#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/pointers/PointerHandler.h"

namespace engine {

// Lets the player drag its content behind a viewport, which clips it, or scroll it with the mouse's wheel. The content
// glides on, and springs back when it was pulled over an end; all in real time.
class ScrollView : public UiComponent, public PointerHandler {
public:
    Ref<Rectangle> Content() const { return m_content; }
    void SetContent(Ref<Rectangle> content) { m_content = content; }
    Rectangle& Viewport() const { return m_viewport ? *m_viewport : GetRectangle(); }
    Ref<Rectangle> ScrollBar() const { return m_scrollBar; } // its object is active only while the content overflows
    bool Scrolls(Axis axis) const { return axis == Axis::Horizontal ? m_horizontal : m_vertical; }
    void SetScrolls(Axis axis, bool scrolls) { (axis == Axis::Horizontal ? m_horizontal : m_vertical) = scrolls; }

    // From 0 to 1, beyond while it is pulled over an end: horizontal 0 is left, vertical 1 is top. Reading and setting
    // first lay out what is marked. Setting ends the view's own movement along that axis.
    Vector2 Position();
    float Position(Axis axis) { return Along(Position(), axis); }
    void SetPosition(Vector2 position);
    void SetPosition(Axis axis, float position);
    CallbackList<Vector2>& OnScrolled() { return m_onScrolled; } // at every change, with the position

    Vector2 Velocity() const { return m_velocity; } // of the content, in units a second
    void SetVelocity(Vector2 velocity);
    void StopMovement() {
        m_velocity = {};
        m_wheelGoals = {};
    }
    bool Dragging() const { return m_finger.has_value(); }
    bool FollowsWheel() const { return m_wheelGoals[0] || m_wheelGoals[1]; }
    void SetWheelStep(float units) { m_wheelStep = units; } // for one notch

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
    // Along one axis, in the viewport's units: how far the content is scrolled from its left or top, and how far it
    // can.
    struct Travel {
        float Excess() const { return scrolled - Clamp(scrolled, 0, range); }
        float Share() const { return range > 0 ? scrolled / range : 0; }
        float scrolled = 0, range = 0, view = 0;
    };

    Travel TravelAlong(Axis axis) const;
    void ScrollTo(Axis axis, float scrolled);
    Rect BoxOf(const Rectangle& rectangle) const;
    void Glide(Axis axis, float seconds);
    void FollowWheel(Axis axis, float seconds);
    void ShowBar(Axis axis);
    void TellOfChange();

    Ref<Rectangle> m_content, m_viewport, m_scrollBar, m_scrollHandle;
    bool m_horizontal = false, m_vertical = true, m_inertia = true;
    CallbackList<Vector2> m_onScrolled;

    Vector2 m_velocity;
    float m_wheelStep = 250;
    std::array<std::optional<float>, 2> m_wheelGoals; // where the wheel scrolls to, for each axis
    std::optional<int> m_finger;
    Vector2 m_fingerAt, m_dragged;                    // in the viewport; in this frame
    std::array<std::optional<float>, 2> m_setAtRange; // code has set the position, when it could scroll this far
    std::optional<Vector4> m_told;                    // both travels

    DESCRIBE(ScrollView, UiComponent, m_content, m_viewport, m_scrollBar, m_scrollHandle, m_horizontal, m_vertical,
             m_inertia, m_onScrolled)
};

}
