#pragma once
#include "run/player/states/QueuedState.h"
#include "run/player/states/ground/LaneChange.h"

// A flight along the jump curve that ends on the ground: what the jump and the arc after an attack share.
class MotionAirborneState : public MotionState {
public:
    bool IsFlying() const override { return true; }

protected:
    // True if he changes lanes in the air. Shortly before the landing, the swipe waits for the ground.
    bool AirStrafe(SideDirection direction);
    // Goes on with what has waited, or else with the state below.
    void Land();

    LaneChange m_laneChange;
    QueuedState m_queuedState;
    Vector3 m_lastGroundPosition;
};
