#pragma once
#include "run/player/states/MotionState.h"

// What a state has put off until its own end. A later one replaces an earlier one.
class QueuedState {
public:
    bool IsEmpty() const { return !m_state && !m_strafe; }
    // A spring or set piece, which the track does not offer a second time.
    bool IsTrackEvent() const;

    void Queue(MotionState::Next state);
    // A lane change moves the runner's tracker as soon as it is made, so only its direction waits.
    void QueueStrafe(SideDirection direction);
    // None if nothing waits, or only a lane change over the edge of the track.
    MotionState::Next Take();

private:
    MotionState::Next m_state;
    std::optional<SideDirection> m_strafe;
};
