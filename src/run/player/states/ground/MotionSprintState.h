#pragma once
#include "run/player/states/ground/MotionRunningState.h"

// Ordinary running. Always at the bottom of the state stack.
class MotionSprintState final : public MotionRunningState {
public:
    void Enter() override;
    void Exit() override;
    void Execute() override;
    InterruptCode OnInterrupt() const override { return InterruptCode::SuspendMe; }
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    Next OnJump() override;
    Next OnStumble() override;

private:
    bool m_vrisking = false;
};
