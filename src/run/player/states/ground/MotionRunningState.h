#pragma once
#include "run/player/states/MotionState.h"

// Base class of the states in which the runner runs upright along a lane: sprinting and stumbling.
class MotionRunningState : public MotionState {
public:
    Next OnJump() override;
    Next OnStrafe(SideDirection direction) override;
    Next OnRoll() override;
    // Jumps at the marked enemy. Rolls if there is none.
    Next OnAttack(Vector2 tapPosition) override;
};
