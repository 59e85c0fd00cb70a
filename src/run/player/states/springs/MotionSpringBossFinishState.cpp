#include "run/player/states/springs/MotionSpringBossFinishState.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/states/MotionStateMachine.h"
#include "run/player/states/springs/MotionSpringDescentState.h"

void MotionSpringBossFinishState::Execute() {
    if (m_trackState == TrackState::Completed) {
        StateMachine().RequestState(std::make_unique<MotionSpringDescentState>());
    } else if (m_trackState == TrackState::NotYetRequested && !BossBattleSystem::IsEnabled()) {
        m_trackState = TrackState::Requested;
        StartRoutine(*this, RequestTrackForLanding({m_launch.type, m_launch.destination}));
    }
}
