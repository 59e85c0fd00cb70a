#include "shell/gestures/SimpleGestureMonitor.h"
#include "engine/device/Screen.h"
#include "shell/gestures/GestureMonitorBlocker.h"

namespace {

constexpr float swipeInches = 0.11811024f; // minimum length of a swipe: 3 mm
// Minimum length of a swipe as a fraction of the screen's shorter side. Used if the screen's density is unknown.
constexpr float swipeShareOfWidth = 0.1f;
constexpr float tapShareOfSwipe = 0.9f;
constexpr float longestTap = 0.3f, shortestLongPress = 0.4f, gestureTimeout = 2;
constexpr int maxContinuousGestures = 2;
constexpr std::size_t maxTapTouches = 5;

float SwipeLength() {
    const float pixels = Screen::DotsPerInch() * swipeInches;
    return pixels >= 1 ? pixels : float(std::min(Screen::Width(), Screen::Height())) * swipeShareOfWidth;
}

// A drag at exactly 45 degrees counts as horizontal.
CartesianDir DirectionOf(Vector2 drag) {
    if (std::abs(drag.y) > std::abs(drag.x)) return drag.y > 0 ? CartesianDir::Up : CartesianDir::Down;
    return drag.x < 0 ? CartesianDir::Left : CartesianDir::Right;
}

}

void SimpleGestureMonitor::Reset() { *this = {}; }

bool SimpleGestureMonitor::GestureTimedOut() const { return m_gestureTime > gestureTimeout; }

void SimpleGestureMonitor::Update(std::span<const Touch> touches) {
    m_gestureActivationLengthInPixels = SwipeLength(); // recalculated, because the window's size can change
    m_swipe = CartesianDir::None;
    UpdateInput(touches);
    switch (m_state) {
    case State::Idle: m_state = HandleIdleState(); break;
    case State::TrackingActiveTouch: m_state = HandleActiveTouchState(); break;
    case State::WaitingForNoTouch: m_state = HandleWaitingForNoTouchState(touches.size()); break;
    }
    HandleTapDetection(touches);
    m_prevNumTouches = touches.size();
}

void SimpleGestureMonitor::UpdateInput(std::span<const Touch> touches) {
    // If a finger replaces one that has just been lifted, the number of touches stays the same.
    if (touches.size() != m_prevNumTouches || std::ranges::count(touches, TouchPhase::Began, &Touch::phase)) {
        m_gestureTime = 0;
        m_numContinuousGestures = 0;
        m_lastGestureDirection = CartesianDir::None;
    }
    const bool wasTouched = std::exchange(m_touched, !touches.empty());
    if (!m_touched) return;
    if (!wasTouched) {
        m_touch = touches.front();
        return;
    }

    const int followed = m_touch.finger;
    // If no finger has moved in this frame, keep following the same one, so that a swipe needn't begin anew.
    m_touch = std::ranges::max(touches, {}, [followed](const Touch& touch) {
        return std::pair(SquaredLength(touch.movement), touch.finger == followed);
    });
    if (m_touch.finger != followed || m_touch.phase == TouchPhase::Began) BeginGesture();
}

void SimpleGestureMonitor::BeginGesture() {
    m_gestureTime = 0;
    m_gestureStartPosition = m_touch.position;
    m_gestureStartPositionDelta = m_touch.movement;
}

SimpleGestureMonitor::State SimpleGestureMonitor::HandleIdleState() {
    if (m_touched) BeginGesture();
    return HandleActiveTouchState();
}

SimpleGestureMonitor::State SimpleGestureMonitor::HandleActiveTouchState() {
    if (!m_touched) return State::Idle;
    UpdateGestures(m_gestureStartPositionDelta + m_touch.position - m_gestureStartPosition);
    return m_swipe != CartesianDir::None || GestureTimedOut() ? State::WaitingForNoTouch : State::TrackingActiveTouch;
}

SimpleGestureMonitor::State SimpleGestureMonitor::HandleWaitingForNoTouchState(std::size_t touchCount) const {
    const bool spent = m_numContinuousGestures >= maxContinuousGestures && touchCount >= m_prevNumTouches;
    return spent ? State::WaitingForNoTouch : State::Idle;
}

// A finger can swipe a second time without being lifted, but only in another direction.
void SimpleGestureMonitor::UpdateGestures(Vector2 drag) {
    m_gestureTime += Clock::FrameTime();
    if (std::max(std::abs(drag.x), std::abs(drag.y)) <= m_gestureActivationLengthInPixels) return;
    const CartesianDir direction = DirectionOf(drag);
    if (direction == m_lastGestureDirection || !GestureMonitorBlocker::GesturesAllowed()) return;
    // The rest of a swipe is no second swipe, even if another finger has come or gone meanwhile.
    const auto finger = std::ranges::find(m_tapData, m_touch.finger, &TapDetectionData::finger);
    if (finger != m_tapData.end()) {
        if (finger->swiped == direction) return;
        finger->swiped = direction;
    }
    m_swipe = m_lastGestureDirection = direction;
    ++m_numContinuousGestures;
}

void SimpleGestureMonitor::HandleTapDetection(std::span<const Touch> touches) {
    for (TapDetectionData& finger : m_tapData) finger.finished = true;
    for (const Touch& touch : touches) ProcessTapForTouch(touch);

    m_tap = false;
    const bool wasHeld = std::exchange(m_longPress, false);
    for (const TapDetectionData& finger : m_tapData) {
        if (finger.finished && !finger.tapInvalid && !m_tap) {
            m_tap = true;
            m_tapPosition = finger.fingerDownPoint;
        } else if (!finger.finished && !finger.longPressInvalid && finger.fingerDownTime >= shortestLongPress) {
            m_longPress = true;
            m_longPressPosition = finger.fingerDownPoint;
        }
    }
    std::erase_if(m_tapData, [](const TapDetectionData& finger) { return finger.finished; });
    m_longPressStarted = m_longPress && !wasHeld;
    m_longPressFinished = wasHeld && !m_longPress;
}

void SimpleGestureMonitor::ProcessTapForTouch(const Touch& touch) {
    const auto finger = std::ranges::find(m_tapData, touch.finger, &TapDetectionData::finger);
    if (finger == m_tapData.end()) {
        // Ignore a finger that was already down, for example on the button that has ended the pause.
        if (touch.phase == TouchPhase::Began && m_tapData.size() < maxTapTouches)
            m_tapData.push_back({touch.finger, touch.position});
        return;
    }

    finger->finished = touch.IsOver();
    if (!touch.IsOver()) finger->fingerDownTime += Clock::FrameTime();
    const float reach = m_gestureActivationLengthInPixels * tapShareOfSwipe;
    const bool strayed = Distance(touch.position, finger->fingerDownPoint) > reach;
    finger->longPressInvalid |= strayed;
    finger->tapInvalid |= strayed || finger->fingerDownTime > longestTap || touch.phase == TouchPhase::Cancelled;
}
