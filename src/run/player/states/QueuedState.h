#pragma once
#include "run/player/states/MotionState.h"

// A state or lane change that waits until the current state ends. A later one replaces an earlier one.
class QueuedState {
public:
    bool IsEmpty() const { return !m_state && !m_strafe; }
    // True if the runner's next state is a spring jump or a set piece (loop, corkscrew or bend). Don't replace that
    // state: the runner would miss the spring or set piece.
    bool IsTrackEvent() const;

    void Queue(MotionState::Next state);
    // Stores only the direction. Creating a MotionGroundStrafeState now would start the lane change at once.
    void QueueStrafe(SideDirection direction);
    // Removes and returns the queued state. Returns null if there is none, or if the queued lane change is impossible.
    MotionState::Next Take();

private:
    MotionState::Next m_state;
    std::optional<SideDirection> m_strafe;
};
