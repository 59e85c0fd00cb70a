#pragma once
#include "run/player/states/QueuedState.h"
#include "run/player/states/ground/LaneChange.h"

// A lane change on the ground, wanted or not. It ends a little short of the new lane; the sprint takes up the rest.
class MotionStrafeState : public MotionState {
public:
    explicit MotionStrafeState(LaneChange laneChange) : m_laneChange(std::move(laneChange)) {}

    SideDirection StrafeDirection() const { return m_laneChange.StrafeDirection(); }
    float StrafeTimer() const { return m_laneChange.StrafeTimer(); }
    float StrafeDuration() const { return m_laneChange.StrafeDuration(); }

    void Enter() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    Next OnJump() override;
    Next OnStrafe(SideDirection direction) override;
    Next OnRoll() override;
    Next OnStumble() override;

protected:
    // Starts the lane change at once; none at the edge of the track.
    template <class State> static Next Create(SideDirection direction) {
        LaneChange laneChange = StartOnGround(direction);
        return laneChange.IsUnderWay() ? std::make_unique<State>(std::move(laneChange)) : nullptr;
    }
    // He has arrived on solid ground.
    virtual void OnStrafeCompletion() {}

private:
    static LaneChange StartOnGround(SideDirection direction);
    void Finish(bool overGap);

    LaneChange m_laneChange;
    QueuedState m_queuedState;
};
