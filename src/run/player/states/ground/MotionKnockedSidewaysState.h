#pragma once
#include "run/player/states/ground/MotionStrafeState.h"

// Thrown back into the next lane by the side of a wall.
class MotionKnockedSidewaysState final : public MotionStrafeState {
public:
    using MotionStrafeState::MotionStrafeState;
    static Next Create(SideDirection direction) {
        return MotionStrafeState::Create<MotionKnockedSidewaysState>(direction);
    }

    void Enter() override;
};
