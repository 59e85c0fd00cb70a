#pragma once
#include "run/player/states/QueuedState.h"
#include "run/player/states/ground/LaneChange.h"

// Base class of the motion states for jumps that end on the ground: ordinary jumps, and the jump after an attack.
class MotionAirborneState : public MotionState {
public:
    bool IsFlying() const override { return true; }

protected:
    // Changes lanes in the air. Shortly before the landing, queues the lane change until the runner has landed. Returns
    // false if the swipe must make no sound: its lane change was queued, or a second swipe found no lane on its side.
    bool AirStrafe(SideDirection direction);
    // Begins the queued state. If no state is queued, continues the state that the jump interrupted.
    void Land();

    LaneChange m_laneChange;
    QueuedState m_queuedState;
    Vector3 m_lastGroundPosition;
};
