#pragma once
#include "run/player/states/springs/MotionSpringAscentState.h"

// The rise at the end of a boss's track, up to the boss. It sets off the attack on him.
class MotionSpringBossAscentState final : public MotionSpringAscentState {
public:
    explicit MotionSpringBossAscentState(const SpringLaunch& launch) : MotionSpringAscentState(launch) {}

    void Enter() override;

private:
    void HangAtApex() override;
};
