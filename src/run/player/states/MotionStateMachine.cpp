#include "run/player/states/MotionStateMachine.h"
#include "common/events/EventDispatch.h"

void MotionStateMachine::Start(MotionState::Next firstState) {
    ShutDown();
    m_pendingState = std::move(firstState);
}

void MotionStateMachine::ShutDown() {
    // Only the current state must exit. The other states on the stack exited when they were interrupted.
    if (HasActiveState()) CurrentState()->Exit();
    while (HasActiveState()) RetireTopState();
    m_pendingState.reset();
}

void MotionStateMachine::RequestState(MotionState::Next state) {
    if (!m_pendingState) m_pendingState = std::move(state);
}

void MotionStateMachine::ForceState(MotionState::Next state) {
    if (state) m_pendingState = std::move(state);
}

void MotionStateMachine::Update() {
    m_retiredStates.clear();
    ActivatePendingState();
    if (HasActiveState()) CurrentState()->Execute();
}

void MotionStateMachine::ActivatePendingState() {
    if (!m_pendingState) return;
    if (const Ref<MotionState> current = CurrentState()) {
        current->Exit();
        if (current->OnInterrupt() == MotionState::InterruptCode::KillMe) RetireTopState();
    }
    // Add the state before Enter() sends events, because listeners may ask for the current state.
    m_stateStack.push_back(std::move(m_pendingState));
    CurrentState()->Enter();
}

void MotionStateMachine::PopTopState() {
    if (!HasActiveState()) return;
    CurrentState()->Exit();
    RetireTopState();
    if (HasActiveState() && !m_pendingState) CurrentState()->Enter();
}

void MotionStateMachine::RetireTopState() {
    EventDispatch::UnregisterAllInterest(m_stateStack.back().get());
    m_retiredStates.push_back(std::move(m_stateStack.back()));
    m_stateStack.pop_back();
}
