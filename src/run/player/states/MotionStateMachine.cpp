#include "run/player/states/MotionStateMachine.h"
#include "common/events/EventDispatch.h"

void MotionStateMachine::Start(MotionState::Next firstState) {
    ShutDown();
    m_pendingState = std::move(firstState);
}

void MotionStateMachine::ShutDown() {
    if (HasActiveState()) CurrentState()->Exit(); // those below have had theirs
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
    // On the stack first, so that those who hear of its beginning find it there.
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
