#pragma once
#include "run/player/states/MotionState.h"

// The runner's states as a stack: a short action lies on top of a long one, and hands back to it when it ends.
class MotionStateMachine {
public:
    // Ends what went on before. The first state is entered at the next update.
    void Start(MotionState::Next firstState);
    void ShutDown();

    bool HasActiveState() const { return !m_stateStack.empty(); }
    Ref<MotionState> CurrentState() const { return HasActiveState() ? m_stateStack.back().get() : nullptr; }
    Ref<MotionState> PendingState() const { return m_pendingState.get(); }
    int Depth() const { return int(m_stateStack.size()); }

    // The first request of a frame wins; a forced state replaces it. None changes nothing.
    void RequestState(MotionState::Next state);
    void ForceState(MotionState::Next state);
    void ActivatePendingState();
    void Update();
    // Ends the present state. The one below goes on, unless another is pending.
    void PopTopState();

private:
    void RetireTopState();

    PooledList<MotionState::Next> m_stateStack;
    MotionState::Next m_pendingState;
    // States end themselves in the middle of their step, so they are kept until the next update.
    PooledList<MotionState::Next> m_retiredStates;
};
