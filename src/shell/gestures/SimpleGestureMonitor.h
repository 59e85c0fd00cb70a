#pragma once
#include "core/Engine.h"
#include "engine/device/Input.h"
#include "shell/gestures/CartesianDir.h"

struct FakeTouch {
    operator Touch() const { return {.finger = fingerId, .phase = phase, .position = position}; }

    int fingerId = 0;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;
};

// Recognises swipes, taps and long presses. Call Update once in each frame. The other functions then tell what has
// happened in that frame. Positions are in pixels, with y upwards.
class SimpleGestureMonitor {
public:
    void Reset();
    void Update() { Update(Input::Touches()); }
    void Update(std::span<const Touch> touches); // real or simulated touches

    bool Touched() const { return m_touched; }
    bool SwipeUpDetected() const { return m_swipe == CartesianDir::Up; }
    bool SwipeDownDetected() const { return m_swipe == CartesianDir::Down; }
    bool SwipeLeftDetected() const { return m_swipe == CartesianDir::Left; }
    bool SwipeRightDetected() const { return m_swipe == CartesianDir::Right; }
    CartesianDir Swipe() const { return m_swipe; }
    Vector2 GestureStartPosition() const { return m_gestureStartPosition; }
    bool GestureTimedOut() const;

    bool TapDetected() const { return m_tap; }
    Vector2 TapPosition() const { return m_tapPosition; }
    bool LongPressDetected() const { return m_longPressStarted; }
    bool LongPressActive() const { return m_longPress; }
    bool LongPressFinished() const { return m_longPressFinished; }
    Vector2 LongPressPosition() const { return m_longPressPosition; }
    bool GestureDetected() const { return m_swipe != CartesianDir::None || m_tap || m_longPressStarted; }

private:
    enum class State { Idle, TrackingActiveTouch, WaitingForNoTouch };
    // A finger that is on the screen.
    struct TapDetectionData {
        int finger;
        Vector2 fingerDownPoint;
        float fingerDownTime = 0;
        bool tapInvalid = false, longPressInvalid = false, finished = false;
        CartesianDir swiped = CartesianDir::None; // direction of its last swipe
    };

    void UpdateInput(std::span<const Touch> touches);
    void BeginGesture();
    State HandleIdleState();
    State HandleActiveTouchState();
    State HandleWaitingForNoTouchState(std::size_t touchCount) const;
    void UpdateGestures(Vector2 drag);
    void HandleTapDetection(std::span<const Touch> touches);
    void ProcessTapForTouch(const Touch& touch);

    float m_gestureActivationLengthInPixels = 0;

    State m_state = State::Idle;
    bool m_touched = false;
    Touch m_touch;
    std::size_t m_prevNumTouches = 0;
    Vector2 m_gestureStartPosition, m_gestureStartPositionDelta;
    float m_gestureTime = 0;
    int m_numContinuousGestures = 0; // swipes since a finger was last put down or lifted
    CartesianDir m_lastGestureDirection = CartesianDir::None;
    PooledList<TapDetectionData> m_tapData;

    CartesianDir m_swipe = CartesianDir::None;
    bool m_tap = false, m_longPress = false, m_longPressStarted = false, m_longPressFinished = false;
    Vector2 m_tapPosition, m_longPressPosition;
};
