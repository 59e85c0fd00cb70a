#include "run/player/states/springs/MotionSpringGesturesState.h"
#include "common/events/EventDispatch.h"
#include "run/player/Cheats.h"
#include "run/player/ZoltHandling.h"
#include "run/player/states/MotionStateMachine.h"
#include "run/player/states/springs/MotionSpringDescentState.h"
#include "run/track/pacing/Difficulty.h"

void MotionSpringGesturesState::Enter() {
    MotionSpringState::Enter();
    m_gestureWindowDuration = Handling().SpringGestureWindow().Evaluate(Difficulty::GetCurrentDifficultyLevel());
    CreateGesturesRequired();

    using Self = MotionSpringGesturesState;
    EventDispatch::RegisterInterest("SpringRewardCompleted", this, &Self::Event_SpringRewardCompleted);
    EventDispatch::RegisterInterest("DancingRewardFlowFinished", this, &Self::Event_DancingRewardFlowFinished);
    EventDispatch::GenerateEvent("MotionSpringStateEntered");
}

// Chooses the swipes to ask for, in random order (Sattolo's algorithm).
void MotionSpringGesturesState::CreateGesturesRequired() {
    const int count = Handling().GesturesPerSpring();
    for (int i = 0; i < count; ++i) m_windowInputsRequired.push_back(CartesianDir(i % int(CartesianDir::None)));
    RandomGenerator random;
    for (int i = count - 1; i > 0; --i) std::swap(m_windowInputsRequired[i], m_windowInputsRequired[random.Next(i)]);
}

CartesianDir MotionSpringGesturesState::CurrentWindowGesture() const {
    const bool remains = m_completedGestureWindows < m_windowInputsRequired.size();
    return remains ? m_windowInputsRequired[m_completedGestureWindows] : CartesianDir::None;
}

void MotionSpringGesturesState::StartGestureWindow() {
    if (m_phase == Phase::WaitingForCamera) OpenWindow();
}

void MotionSpringGesturesState::OpenWindow() {
    m_phase = Phase::WindowOpen;
    m_timeLeft = m_gestureWindowDuration;
    EventDispatch::GenerateEvent("MotionSpringGestureWindowStarted", CurrentWindowGesture());
}

void MotionSpringGesturesState::Execute() {
    m_timeLeft -= Clock::FrameTime();
    if (Cheats::AutoWinDanceGames() && m_timeLeft <= m_gestureWindowDuration / 2)
        OnGestureInput(CurrentWindowGesture());
    if (m_timeLeft > 0) return;

    if (m_phase == Phase::WindowOpen) m_phase = Phase::Lost;
    else if (m_phase == Phase::BetweenWindows) MoveToNextWindow();
    if (IsOver() && m_isTrackGenerated) StateMachine().RequestState(std::make_unique<MotionSpringDescentState>());
}

bool MotionSpringGesturesState::IsOver() const {
    return m_phase == Phase::Lost || (m_phase == Phase::Won && m_dancingRewardFlowFinished);
}

void MotionSpringGesturesState::MoveToNextWindow() {
    if (++m_completedGestureWindows < m_windowInputsRequired.size()) return OpenWindow();
    m_phase = Phase::Won;
    EventDispatch::GenerateEvent("SpringGestureSuccess");
}

MotionState::Next MotionSpringGesturesState::OnStrafe(SideDirection direction) {
    return OnGestureInput(direction == SideDirection::Left ? CartesianDir::Left : CartesianDir::Right);
}

MotionState::Next MotionSpringGesturesState::OnGestureInput(CartesianDir direction) {
    if (m_phase != Phase::WindowOpen) return {};
    if (direction == CurrentWindowGesture()) {
        m_phase = Phase::Rewarding;
        EventDispatch::GenerateEvent("OnSingleSpringGestureSuccess", direction);
    } else {
        EventDispatch::GenerateEvent("SpringGestureFailure");
        CompleteGestureWindow(Handling().PostGestureDelay(), false);
    }
    return {};
}

void MotionSpringGesturesState::Event_SpringRewardCompleted(float delay) {
    if (m_phase == Phase::Rewarding) CompleteGestureWindow(delay, true);
}

void MotionSpringGesturesState::CompleteGestureWindow(float delay, bool success) {
    m_phase = success ? Phase::BetweenWindows : Phase::Lost;
    m_timeLeft = delay;
    EventDispatch::GenerateEvent("MotionSpringGestureWindowEnded");
}
