#include "run/player/states/springs/MotionSpringNormalAscentState.h"
#include "common/events/EventDispatch.h"
#include "progress/stats/StatListener.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/player/states/MotionStateMachine.h"
#include "run/player/states/springs/MotionSpringGesturesState.h"

void MotionSpringNormalAscentState::Enter() {
    EventDispatch::RegisterInterest("OnBankingFinished", this, &MotionSpringNormalAscentState::Event_OnBankingFinished);
    MotionSpringAscentState::Enter();
    StatListener::InvokeStat(StatListener::StatType::SpringJump);
}

void MotionSpringNormalAscentState::HangAtApex() {
    if (m_trackState == TrackState::NotYetRequested) {
        m_trackState = TrackState::Requested;
        // The tutorial needs no next track: its run ends during this jump.
        if (!TutorialProgress::IsTrackTutorialEnabled()) StartRoutine(*this, RequestTrackForLanding(Launch()));
    }
    if (std::exchange(m_flaggedFinishedBanking, false))
        StateMachine().RequestState(std::make_unique<MotionSpringGesturesState>(m_trackState == TrackState::Completed));
}
