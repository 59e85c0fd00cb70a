#include "run/player/states/springs/MotionSpringState.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/generation/TrackGenerator.h"

MotionSpringState::MotionSpringState() {
    // Register here, not in Enter(): the new track may be ready before Enter() is called.
    EventDispatch::RegisterInterest("OnTrackGenerationComplete", this,
                                    &MotionSpringState::Event_OnTrackGenerationComplete);
}

void MotionSpringState::Enter() { m_forwards = Normalised(ProjectOnPlane(AnimatingObject().Forward(), Direction::up)); }

Routine MotionSpringState::RequestTrackForLanding(SpringLaunch launch) {
    co_await EndOfFrame();
    if (!Runner().IsSpringJumping()) co_return; // the run has been reset in this frame
    const float glide = GetPhysics().JumpTimeRemaining() * Handling().CalculateVelocityAt(AppModes::TimeInGame());
    Runner().GetTrack()->RequestNewTrackMidGame({glide, launch.type, launch.destination, launch.createFlags});
}
