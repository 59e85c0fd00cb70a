#include "run/player/states/ground/MotionGroundStrafeState.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/player/states/ground/MotionKnockedSidewaysState.h"

void MotionGroundStrafeState::Enter() {
    MotionStrafeState::Enter();
    m_vriskingOnEntry = Zolt::IsBoosting();
    Zolt::AudioControl()->PlayHopSFX();
}

MotionState::Next MotionGroundStrafeState::OnKnockedSideways(SideDirection direction) {
    return MotionKnockedSidewaysState::Create(direction);
}

// Ends the boost animation if the boost has ended during the lane change. At other times, MotionSprintState does this.
void MotionGroundStrafeState::OnStrafeCompletion() {
    if (m_vriskingOnEntry && !Zolt::IsBoosting()) Zolt::AnimationControl()->OnVriskEnd();
}
