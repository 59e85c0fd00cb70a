#pragma once
#include "run/player/states/QueuedState.h"
#include "run/player/states/ground/LaneChange.h"

// Straight down out of a flight, into a roll or whatever waits for the ground.
class MotionDiveState final : public MotionState {
public:
    // A lane change that is under way ends with the landing.
    MotionDiveState(float jumpHeight, const LaneChange& laneChange, Next afterwards = {});

    float DiveTimeRemaining() const;

    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;
    bool IsFlying() const override { return true; }

    Next OnStrafe(SideDirection direction) override;
    Next OnStumble() override;
    Next OnSetPiece() override;

private:
    void Land(bool overGap);

    float m_jumpHeight;
    LaneChange m_laneChange;
    QueuedState m_queuedState;
};
