#pragma once
#include "run/player/states/MotionState.h"

// On his feet in his lane: what sprinting and stumbling share.
class MotionRunningState : public MotionState {
public:
    Next OnJump() override;
    Next OnStrafe(SideDirection direction) override;
    Next OnRoll() override;
    // Jumps at the marked enemy; without one it rolls.
    Next OnAttack(Vector2 tapPosition) override;
};
