#pragma once
#include "run/player/states/MotionState.h"

// Lets the runner run along the top of an obstacle, and stumble down at the obstacle's end. No code starts this state
// yet: no obstacle is long enough.
class MotionWallRunState final : public MotionState {
public:
    InterruptCode OnInterrupt() const override { return InterruptCode::SuspendMe; }
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

private:
    // False after one frame without a wall under the runner's feet; a second such frame ends the wall run.
    bool m_runningOnWall = true;
};
