/*
 * Holds either a finished state or the direction of a lane change. Each queue method clears the
 * other kind, so both are never waiting together.
 */
#include "run/player/states/QueuedState.h"
#include "run/player/states/ground/MotionGroundStrafeState.h"
#include "run/player/states/springs/MotionSetPieceState.h"

bool QueuedState::IsTrackEvent() const {
    return m_state && (m_state->IsSpringing() || m_state->Is<MotionSetPieceState>());
}

void QueuedState::Queue(MotionState::Next state) {
    m_state = std::move(state);
    m_strafe.reset();
}

void QueuedState::QueueStrafe(SideDirection direction) {
    m_state.reset();
    m_strafe = direction;
}

MotionState::Next QueuedState::Take() {
    // Taking empties the queue, even when the lane change turns out to be impossible.
    const std::optional<SideDirection> strafe = std::exchange(m_strafe, {});
    return strafe ? MotionGroundStrafeState::Create(*strafe) : std::move(m_state);
}
