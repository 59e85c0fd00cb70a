#pragma once
#include "run/player/states/MotionState.h"

// The stack of the runner's states. For example, a jump lies on top of running. When the jump ends, running continues.
class MotionStateMachine {
public:
    // Ends all current states. `firstState` begins at the next update.
    void Start(MotionState::Next firstState);
    void ShutDown();

    bool HasActiveState() const { return !m_stateStack.empty(); }
    Ref<MotionState> CurrentState() const { return HasActiveState() ? m_stateStack.back().get() : nullptr; }
    Ref<MotionState> PendingState() const { return m_pendingState.get(); }
    int Depth() const { return int(m_stateStack.size()); }

    // Makes `state` the next one, unless another is already pending. Null is ignored.
    void RequestState(MotionState::Next state);
    // Makes `state` the next one, even if another is pending. Null is ignored.
    void ForceState(MotionState::Next state);
    void ActivatePendingState();
    void Update();
    // Ends the current state. The state that it interrupted continues, unless another state is pending.
    void PopTopState();

private:
    void RetireTopState();

    PooledList<MotionState::Next> m_stateStack;
    MotionState::Next m_pendingState;
    // Ended states, kept alive until the next update: a state may end itself while its own code still runs.
    PooledList<MotionState::Next> m_retiredStates;
};
