#include "player/states/MotionGroundStrafeState.h"
#include "player/Zolt.h"
#include "player/looks/ZoltAnimationControl.h"
#include "player/looks/ZoltAudioControl.h"
#include "player/states/MotionKnockedSidewaysState.h"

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
