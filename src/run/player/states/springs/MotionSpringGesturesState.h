#pragma once
#include "run/player/states/springs/MotionSpringState.h"
#include "shell/gestures/CartesianDir.h"

// The dance at the top of a spring jump. The player must make several swipes, each within a limited time. One wrong or
// late swipe ends the dance.
class MotionSpringGesturesState final : public MotionSpringState {
public:
    explicit MotionSpringGesturesState(bool isTrackGenerated) : m_isTrackGenerated(isTrackGenerated) {}

    // Asks for the first swipe. Called by the spring camera when it faces the runner. Further calls do nothing.
    void StartGestureWindow();
    CartesianDir CurrentWindowGesture() const;
    bool IsInGestureWindow() const { return m_phase == Phase::WindowOpen || m_phase == Phase::Rewarding; }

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
    float m_timeLeft = 0; // seconds left for the current swipe, or in the pause after a swipe
    float m_gestureWindowDuration = 0;
    PooledList<CartesianDir> m_windowInputsRequired;
    std::size_t m_completedGestureWindows = 0;
    bool m_isTrackGenerated;
    bool m_dancingRewardFlowFinished = false;
};
