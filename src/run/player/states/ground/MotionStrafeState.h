#pragma once
#include "run/player/states/QueuedState.h"
#include "run/player/states/ground/LaneChange.h"

// Base class of the motion states in which the runner changes lanes on the ground. Each state ends shortly before the
// runner reaches the new lane; the next state completes the movement.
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
    // Starts the lane change and returns its state. Returns null if there is no lane on that side.
    template <class State> static Next Create(SideDirection direction) {
        LaneChange laneChange = StartOnGround(direction);
        return laneChange.IsUnderWay() ? std::make_unique<State>(std::move(laneChange)) : nullptr;
    }
    // Called when the lane change is complete, unless the runner is then above a gap.
    virtual void OnStrafeCompletion() {}

private:
    static LaneChange StartOnGround(SideDirection direction);
    void Finish(bool overGap);

    LaneChange m_laneChange;
    QueuedState m_queuedState;
};
