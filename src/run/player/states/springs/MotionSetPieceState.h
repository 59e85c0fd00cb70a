#pragma once
#include "run/player/states/ground/MotionBallState.h"

// Moves the runner as a fast ball through a loop, corkscrew or bend. Only lane changes are possible.
class MotionSetPieceState final : public MotionBallState {
public:
    void Enter() override;
    void Exit() override;
    InterruptCode OnInterrupt() const override { return InterruptCode::SuspendMe; }
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    void OnSetPieceEnd() override;
};
