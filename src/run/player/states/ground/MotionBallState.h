#pragma once
#include "run/player/states/MotionState.h"
#include "run/player/states/ground/LaneChange.h"

// Base class of the states in which the runner rolls on the ground as a ball. Lane changes don't end these states.
class MotionBallState : public MotionState {
public:
    Next OnStrafe(SideDirection direction) override;

protected:
    LightweightTransform RollOn(const TransformParameters& frame);

    LaneChange m_laneChange;
};
