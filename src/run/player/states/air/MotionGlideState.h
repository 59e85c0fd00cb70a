#pragma once
#include "run/player/states/MotionState.h"

// Level flight over a gap, during which a boost cannot end. No state leads here: boosted runners hop.
class MotionGlideState final : public MotionState {
public:
    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    Next OnStrafe(SideDirection direction) override;
};
