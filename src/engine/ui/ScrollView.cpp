#include "engine/ui/ScrollView.h"
#include "engine/base/Clock.h"
#include "engine/ui/Clipper.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

REGISTER_TYPE(ScrollView);
DOWNLOADABLE(ScrollView);

namespace {

constexpr float speedKeptASecond = 0.135f, springSeconds = 0.1f, wheelSeconds = 0.08f;
constexpr float restingSpeed = 5, restingDistance = 0.1f;
constexpr float glidingSpeed = 200; // when the content is slower, a touch on a button means the button
constexpr float longestStep = 0.1f; // seconds; longer frames count as this long
// How easily the content can be pulled beyond its end. With a larger value, the content lags less behind the finger.
constexpr float pullGive = 0.25f;

// Returns the direction in which the content moves when the player scrolls towards the end: -1 (left) or 1 (up).
float Onwards(Axis axis) { return axis == Axis::Horizontal ? -1 : 1; }
// Converts a scroll position to the scrolled fraction, or back. They differ on the vertical axis: at the top, the
// position is 1 and the scrolled fraction is 0.
float Mirrored(Axis axis, float value) { return axis == Axis::Horizontal ? value : 1 - value; }

}

Vector2 ScrollView::Position() {
    Layout::Flush();
    return {TravelAlong(Axis::Horizontal).Share(), Mirrored(Axis::Vertical, TravelAlong(Axis::Vertical).Share())};
}

void ScrollView::SetPosition(Vector2 position) {
    for (const Axis axis : bothAxes)
        if (Scrolls(axis)) SetPosition(axis, Along(position, axis));
}

void ScrollView::SetPosition(Axis axis, float position) {
    if (!std::isfinite(position)) return;
    Layout::Flush();
    const float range = TravelAlong(axis).range;
    ScrollTo(axis, Mirrored(axis, position) * range);
    Along(m_velocity, axis) = 0;
    m_wheelGoals[int(axis)].reset();
    m_setAtRange[int(axis)] = range;
    TellOfChange();
}

void ScrollView::SetVelocity(Vector2 velocity) {
    StopMovement();
    m_velocity = velocity;
    m_setAtRange = {};
}

// A touch between the items hits the viewport. Buttons beside the content stand still, and can be pressed.
bool ScrollView::IsStoppedBy(const Object& touched) const {
    if (FollowsWheel() || glm::length(m_velocity) <= glidingSpeed) return false;
    return &touched == &Viewport().GetObject() || (m_content && touched.IsBelow(m_content->GetObject()));
}

// Handles the wheel only if there is something to scroll. Otherwise a scroll view around this one gets the wheel
// events.
PointerEvents ScrollView::Handles() const {
    const auto overflows = [this](Axis axis) { return Scrolls(axis) && TravelAlong(axis).range > 0; };
    return std::ranges::any_of(bothAxes, overflows) ? PointerEvents::Drag | PointerEvents::Wheel : PointerEvents::Drag;
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    if (m_finger) return;
    m_finger = event.pointer;
    // Count all movement of this frame. On a slow device, it can be half of a flick.
    m_fingerAt = GetRectangle().ScreenToLocal(event.position - event.movement);
    SetVelocity({});
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (m_finger != event.pointer) return;
    const Vector2 before = std::exchange(m_fingerAt, GetRectangle().ScreenToLocal(event.position));
    for (const Axis axis : bothAxes) {
        if (!Scrolls(axis)) continue;
        const Travel travel = TravelAlong(axis);
        float step = Along(m_fingerAt - before, axis) * Onwards(axis);
        if (step * travel.Excess() > 0)
            step /= std::pow(1 + std::abs(travel.Excess()) / std::max(travel.view * pullGive, 1.0f), 2);
        ScrollTo(axis, travel.scrolled + step);
        Along(m_dragged, axis) += step * Onwards(axis);
    }
    m_setAtRange = {};
    TellOfChange();
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (m_finger != event.pointer) return;
    m_finger.reset();
    // The finger was lifted during this frame. So the frame's movement can make the content faster, but not slower.
    const Vector2 before = m_velocity;
    UpdateVelocity(); // now, because a ListView reads the velocity before OnLateUpdate()
    if (glm::length(m_velocity) < glm::length(before)) m_velocity = before;
}

void ScrollView::OnWheel(const PointerEvent& event) {
    if (m_finger) return;
    Vector2 onwards(event.wheel.x, -event.wheel.y);
    if (!m_vertical && onwards.x == 0) onwards.x = onwards.y; // a normal mouse wheel also scrolls horizontal views
    for (const Axis axis : bothAxes) {
        if (!Scrolls(axis) || Along(onwards, axis) == 0) continue;
        const Travel travel = TravelAlong(axis);
        std::optional<float>& goal = m_wheelGoals[int(axis)];
        goal = Clamp(goal.value_or(travel.scrolled) + Along(onwards, axis) * m_wheelStep, 0, travel.range);
        m_setAtRange[int(axis)].reset();
    }
}

void ScrollView::OnCreate() {
    Object& viewport = Viewport().GetObject();
    viewport.FindOrAdd<Clipper>();
    if (!viewport.Find<Graphic>()) viewport.Add<Image>(); // invisible; takes drags that begin between the items
}

void ScrollView::OnLateUpdate() {
    const float seconds = std::min(Clock::UnscaledFrameTime(), longestStep);
    if (!m_content || seconds <= 0) return;
    if (!m_finger) {
        for (const Axis axis : bothAxes) m_wheelGoals[int(axis)] ? FollowWheel(axis, seconds) : Glide(axis, seconds);
    } else {
        UpdateVelocity();
    }
    TellOfChange();
}

// Smooths the velocity over the last few frames, because a finger moves unevenly.
void ScrollView::UpdateVelocity() {
    const float seconds = Clock::UnscaledFrameTime(); // not limited, because the finger has moved for the whole frame
    if (!m_inertia || seconds <= 0) return;
    m_velocity = glm::mix(m_velocity, std::exchange(m_dragged, {}) / seconds, 1 - std::exp(-20 * seconds));
}

void ScrollView::OnDisable() {
    m_finger.reset();
    StopMovement();
}

// Converts a rectangle to this view's local space, where scaling or moving the whole view makes no difference.
Rect ScrollView::BoxOf(const Rectangle& rectangle) const {
    Vector2 min = rectangle.GetRect().Min(), size = rectangle.Size();
    for (Ref<Object> object = rectangle.GetObject(); object && object.Get() != &GetObject();
         object = object->Parent()) {
        min = Vector2(object->LocalPosition()) + min * Vector2(object->LocalScale());
        size *= Vector2(object->LocalScale());
    }
    return {min.x, min.y, size.x, size.y};
}

ScrollView::Travel ScrollView::TravelAlong(Axis axis) const {
    if (!m_content) return {};
    const Rect view = BoxOf(Viewport()), content = BoxOf(*m_content);
    const float overflow = Along(content.Size() - view.Size(), axis);
    return {axis == Axis::Horizontal ? view.x - content.x : content.YMax() - view.YMax(),
            overflow > restingDistance ? overflow : 0, Along(view.Size(), axis)};
}

void ScrollView::ScrollTo(Axis axis, float scrolled) {
    if (!m_content) return;
    Vector2 position = m_content->AnchoredPosition();
    Along(position, axis) += (scrolled - TravelAlong(axis).scrolled) * Onwards(axis);
    m_content->SetAnchoredPosition(position);
}

void ScrollView::Glide(Axis axis, float seconds) {
    float speed = std::exchange(Along(m_velocity, axis), 0) * Onwards(axis);
    if (!Scrolls(axis)) return;
    const Travel travel = TravelAlong(axis);
    // After SetPosition(), leave the content where it is until the scroll range changes.
    if (m_setAtRange[int(axis)] == travel.range) return;

    const float excess = travel.Excess();
    if (std::abs(excess) > restingDistance) {
        ScrollTo(axis, SmoothDamp(travel.scrolled, travel.scrolled - excess, speed, springSeconds, seconds));
    } else if (m_inertia && std::abs(speed) > restingSpeed) {
        speed *= std::pow(speedKeptASecond, seconds);
        ScrollTo(axis, travel.scrolled + speed * seconds);
    } else {
        if (excess != 0) ScrollTo(axis, travel.scrolled - excess);
        return;
    }
    Along(m_velocity, axis) = speed * Onwards(axis);
}

void ScrollView::FollowWheel(Axis axis, float seconds) {
    const Travel travel = TravelAlong(axis);
    std::optional<float>& goal = m_wheelGoals[int(axis)];
    // Clamp again: the content may have become shorter since the mouse wheel set the goal.
    const float end = Clamp(*goal, 0, travel.range);
    float speed = Along(m_velocity, axis) * Onwards(axis);
    float scrolled = SmoothDamp(travel.scrolled, end, speed, wheelSeconds, seconds);
    if (std::abs(end - scrolled) <= restingDistance) {
        scrolled = end;
        speed = 0;
        goal.reset();
    }
    ScrollTo(axis, scrolled);
    Along(m_velocity, axis) = speed * Onwards(axis);
}

void ScrollView::ShowBar(Axis axis) {
    const Travel travel = TravelAlong(axis);
    if (m_scrollBar) m_scrollBar->GetObject().SetActive(travel.range > 0);
    if (!m_scrollHandle || travel.range <= 0) return;
    const float length = travel.view / (travel.view + travel.range);
    Vector2 min(0), max(1);
    Along(min, axis) = Mirrored(axis, Clamp01(travel.Share())) * (1 - length);
    Along(max, axis) = Along(min, axis) + length;
    m_scrollHandle->SetAnchors(min, max);
}

void ScrollView::TellOfChange() {
    const Travel across = TravelAlong(Axis::Horizontal), down = TravelAlong(Axis::Vertical);
    const Vector4 state(across.scrolled, across.range, down.scrolled, down.range);
    if (std::exchange(m_told, state) == state) return;
    ShowBar(m_vertical ? Axis::Vertical : Axis::Horizontal);
    m_onScrolled({across.Share(), Mirrored(Axis::Vertical, down.Share())});
}

}
