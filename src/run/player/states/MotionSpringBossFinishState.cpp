/*
 * Waits until the boss battle is no longer enabled, requests a track for the landing, and begins
 * the descent once that track is completed.
 */
#include "run/player/states/MotionSpringBossFinishState.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/states/MotionSpringDescentState.h"
#include "run/player/states/MotionStateMachine.h"

void MotionSpringBossFinishState::Execute() {
    if (m_trackState == TrackState::Completed) {
        StateMachine().RequestState(std::make_unique<MotionSpringDescentState>());
    } else if (m_trackState == TrackState::NotYetRequested && !BossBattleSystem::IsEnabled()) {
        // Changed first, so that later frames don't request another track.
        m_trackState = TrackState::Requested;
        StartRoutine(*this, RequestTrackForLanding({m_launch.type, m_launch.destination}));
    }
}
