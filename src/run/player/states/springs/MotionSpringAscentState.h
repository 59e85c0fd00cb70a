#pragma once
#include "run/player/states/springs/MotionSpringState.h"
#include "run/player/states/springs/SpringLaunch.h"

// The rise from a spring, straight up to the apex.
class MotionSpringAscentState : public MotionSpringState {
public:
    void Enter() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

protected:
    explicit MotionSpringAscentState(const SpringLaunch& launch) : m_launch(launch) {}

    const SpringLaunch& Launch() const { return m_launch; }
    // In every frame in which he hangs at the top.
    virtual void HangAtApex() = 0;

private:
    SpringLaunch m_launch;
    float m_previousHeight = 0;
};
