#pragma once
#include "run/player/states/MotionState.h"

// Along the top of an obstacle, until it ends and he stumbles down. No state leads here: no wall is long enough.
class MotionWallRunState final : public MotionState {
public:
    InterruptCode OnInterrupt() const override { return InterruptCode::SuspendMe; }
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

private:
    bool m_runningOnWall = true; // one frame without it is forgiven
};
