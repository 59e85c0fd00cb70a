#pragma once
#include "run/player/states/QueuedState.h"
#include "run/player/states/ground/LaneChange.h"

// A straight drop from a jump to the ground. A roll or a queued state follows.
class MotionDiveState final : public MotionState {
public:
    // `laneChange` continues until the landing, and then `afterwards` begins.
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
