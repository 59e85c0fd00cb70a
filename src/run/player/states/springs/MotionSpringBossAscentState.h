#pragma once
#include "run/player/states/springs/MotionSpringAscentState.h"

// The runner's jump up to the boss, from a spring at the end of the track. Starts the attack on the boss.
class MotionSpringBossAscentState final : public MotionSpringAscentState {
public:
    explicit MotionSpringBossAscentState(const SpringLaunch& launch) : MotionSpringAscentState(launch) {}

    void Enter() override;

private:
    void HangAtApex() override;
};
