#pragma once
#include "run/player/states/springs/MotionSpringState.h"

// Keeps the runner in the air after the attack on a boss, until the battle is over and the next track is ready.
class MotionSpringBossFinishState final : public MotionSpringState {
public:
    explicit MotionSpringBossFinishState(const SpringLaunch& launch) : m_launch(launch) {}

    void Execute() override;

private:
    void Event_OnTrackGenerationComplete() override { m_trackState = TrackState::Completed; }

    SpringLaunch m_launch;
    TrackState m_trackState = TrackState::NotYetRequested;
};
