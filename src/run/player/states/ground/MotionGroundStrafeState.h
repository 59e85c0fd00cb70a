#pragma once
#include "run/player/states/ground/MotionStrafeState.h"

// The hop into the next lane after a swipe.
class MotionGroundStrafeState final : public MotionStrafeState {
public:
    using MotionStrafeState::MotionStrafeState;
    static Next Create(SideDirection direction) {
        return MotionStrafeState::Create<MotionGroundStrafeState>(direction);
    }

    void Enter() override;
    Next OnKnockedSideways(SideDirection direction) override;

private:
    void OnStrafeCompletion() override;

    bool m_vriskingOnEntry = false;
};
