#pragma once
#include "run/player/states/ground/MotionStrafeState.h"

// Throws the runner away from a wall, into the next lane. Happens when the runner changes lanes into the wall.
class MotionKnockedSidewaysState final : public MotionStrafeState {
public:
    using MotionStrafeState::MotionStrafeState;
    static Next Create(SideDirection direction) {
        return MotionStrafeState::Create<MotionKnockedSidewaysState>(direction);
    }

    void Enter() override;
};
