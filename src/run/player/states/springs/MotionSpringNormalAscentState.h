#pragma once
#include "run/player/states/springs/MotionSpringAscentState.h"

// The ascent of a spring jump outside boss battles. At the top, requests the next track and waits until the rings are
// banked.
class MotionSpringNormalAscentState final : public MotionSpringAscentState {
public:
    explicit MotionSpringNormalAscentState(const SpringLaunch& launch) : MotionSpringAscentState(launch) {}

    void Enter() override;

private:
    void HangAtApex() override;
    void Event_OnTrackGenerationComplete() override { m_trackState = TrackState::Completed; }
    void Event_OnBankingFinished() { m_flaggedFinishedBanking = true; }

    TrackState m_trackState = TrackState::NotYetRequested;
    bool m_flaggedFinishedBanking = false;
};
