#pragma once
#include "run/player/states/MotionState.h"
#include "run/player/states/ground/LaneChange.h"

// Along the ground as a ball, which changes lanes without ending: what the roll and the set piece share.
class MotionBallState : public MotionState {
public:
    Next OnStrafe(SideDirection direction) override;

protected:
    LightweightTransform RollOn(const TransformParameters& frame);

    LaneChange m_laneChange;
};
