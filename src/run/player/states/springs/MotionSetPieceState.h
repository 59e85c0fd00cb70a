#pragma once
#include "run/player/states/ground/MotionBallState.h"

// Through a loop, corkscrew or bend, as a fast ball that can only change lanes.
class MotionSetPieceState final : public MotionBallState {
public:
    void Enter() override;
    void Exit() override;
    InterruptCode OnInterrupt() const override { return InterruptCode::SuspendMe; }
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    void OnSetPieceEnd() override;
};
