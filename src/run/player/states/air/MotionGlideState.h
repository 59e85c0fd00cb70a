#pragma once
#include "run/player/states/MotionState.h"

// Lets a boosted runner fly horizontally over a gap. The boost can't end during the flight. No code starts this state
// yet: boosted runners jump over gaps.
class MotionGlideState final : public MotionState {
public:
    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    Next OnStrafe(SideDirection direction) override;
};
