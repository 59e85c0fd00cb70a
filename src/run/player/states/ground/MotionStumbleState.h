#pragma once
#include "run/player/states/ground/MotionRunningState.h"

// The stagger after a hit that has cost the rings. He runs on meanwhile, and any gesture ends it.
class MotionStumbleState final : public MotionRunningState {
public:
    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

private:
    float m_timeLeft = 0;
};
