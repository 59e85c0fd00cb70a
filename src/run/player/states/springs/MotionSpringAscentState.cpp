#include "run/player/states/springs/MotionSpringAscentState.h"
#include "common/events/EventDispatch.h"
#include "common/messages/TrackZone.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/track/generation/TrackGenerator.h"
#include "services/analytics/GameAnalyticsCollector.h"

void MotionSpringAscentState::Enter() {
    MotionSpringState::Enter();
    GetPhysics().StartJump(Handling().GetNewSpringJumpCurve(Runner().HeightAboveLowGround()));
    m_previousHeight = GetPhysics().JumpHeight();

    Zolt::AudioControl()->PlaySpringSFX();
    EventDispatch::GenerateEvent("OnSpringStart", m_launch.type);
    GameAnalyticsCollector::RunSpringEvent(NameOf(m_launch.type),
                                           NameOf(Runner().GetTrack()->GetTrackZone(m_launch.destination)));
}

// Moves the runner up along the jump curve. At the highest point, the runner stops and waits for the next motion state.
LightweightTransform MotionSpringAscentState::CalculateNewTransform(const TransformParameters& frame) {
    const float height = GetPhysics().JumpHeight();
    if (height < m_previousHeight || GetPhysics().JumpTimeRemaining() <= 0) {
        HangAtApex();
        return frame.currentTransform;
    }

    const float rise = height - std::exchange(m_previousHeight, height);
    GetPhysics().SetTargetSpeed(0);
    GetPhysics().UpdateJump(false);
    return {frame.currentTransform.Location() + Direction::up * rise, frame.currentTransform.Orientation()};
}
