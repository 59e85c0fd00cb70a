#pragma once
#include "run/player/states/springs/MotionSpringState.h"
#include "run/player/states/springs/SpringLaunch.h"

// The first part of a spring jump: straight up to the highest point.
class MotionSpringAscentState : public MotionSpringState {
public:
    void Enter() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

protected:
    explicit MotionSpringAscentState(const SpringLaunch& launch) : m_launch(launch) {}

    const SpringLaunch& Launch() const { return m_launch; }
    // Called in every frame in which the runner waits at the highest point.
    virtual void HangAtApex() = 0;

private:
    SpringLaunch m_launch;
    float m_previousHeight = 0;
};
