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

// The sprint, which else notices the end of a boost, was covered when it came.
void MotionGroundStrafeState::OnStrafeCompletion() {
    if (m_vriskingOnEntry && !Zolt::IsBoosting()) Zolt::AnimationControl()->OnVriskEnd();
}
