#pragma once
#include "run/player/states/springs/MotionSpringState.h"
#include "shell/gestures/CartesianDir.h"

// The dance at the top of a spring jump: one swipe is asked for in each window of time, and the first wrong or late one
// ends it. He comes down once it is over and the new track is there.
class MotionSpringGesturesState final : public MotionSpringState {
public:
    explicit MotionSpringGesturesState(bool isTrackGenerated) : m_isTrackGenerated(isTrackGenerated) {}

    // The spring camera opens the first window, when it has come round to his front. Further calls change nothing.
    void StartGestureWindow();
    CartesianDir CurrentWindowGesture() const;
    bool IsInGestureWindow() const { return m_phase == Phase::WindowOpen || m_phase == Phase::Rewarding; }
    float WindowShareLeft() const { return m_timeLeft / m_gestureWindowDuration; }

    void Enter() override;
    void Execute() override;

    Next OnJump() override { return OnGestureInput(CartesianDir::Up); }
    Next OnRoll() override { return OnGestureInput(CartesianDir::Down); }
    Next OnStrafe(SideDirection direction) override;

private:
    enum class Phase { WaitingForCamera, WindowOpen, Rewarding, BetweenWindows, Won, Lost };

    void CreateGesturesRequired();
    void OpenWindow();
    Next OnGestureInput(CartesianDir direction);
    void CompleteGestureWindow(float delay, bool success);
    void MoveToNextWindow();
    bool IsOver() const;
    void Event_OnTrackGenerationComplete() override { m_isTrackGenerated = true; }
    void Event_DancingRewardFlowFinished() { m_dancingRewardFlowFinished = true; }
    void Event_SpringRewardCompleted(float delay);

    Phase m_phase = Phase::WaitingForCamera;
    float m_timeLeft = 0; // of an open window, or of the pause after one
    float m_gestureWindowDuration = 0;
    PooledList<CartesianDir> m_windowInputsRequired;
    std::size_t m_completedGestureWindows = 0;
    bool m_isTrackGenerated;
    bool m_dancingRewardFlowFinished = false;
};
