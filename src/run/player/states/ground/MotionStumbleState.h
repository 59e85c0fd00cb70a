#pragma once
#include "run/player/states/ground/MotionRunningState.h"

// Staggering after a hit that has cost the rings. The runner keeps running, and a gesture ends this state.
class MotionStumbleState final : public MotionRunningState {
public:
    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

private:
    float m_timeLeft = 0;
};
