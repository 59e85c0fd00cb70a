/*
 * Supplies the default reactions to crashes, springs and set pieces, which states inherit unless
 * they override them, and shortcuts to the runner's parts. The shortcuts start from Zolt's static
 * accessors, so states needn't store references to the runner.
 */
#include "run/player/states/MotionState.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/player/states/endings/MotionFallState.h"
#include "run/player/states/endings/MotionSplatState.h"
#include "run/player/states/springs/MotionSetPieceState.h"
#include "run/player/states/springs/MotionSpringBossAscentState.h"
#include "run/player/states/springs/MotionSpringNormalAscentState.h"

MotionState::Next MotionState::OnSplat(SplatType type, std::string_view reason) {
    return std::make_unique<MotionSplatState>(type, reason);
}

MotionState::Next MotionState::OnSpring(const SpringLaunch& launch) {
    // During a boss battle, the same spring leads to a different ascent.
    if (BossBattleSystem::IsEnabled()) return std::make_unique<MotionSpringBossAscentState>(launch);
    return std::make_unique<MotionSpringNormalAscentState>(launch);
}

MotionState::Next MotionState::OnSetPiece() { return std::make_unique<MotionSetPieceState>(); }

// The tracker must exist, because the accessors below that go through this method dereference it
// unchecked.
ZoltSplineTracker& MotionState::Runner() { return *Zolt::Tracker(); }
ZoltPhysics& MotionState::GetPhysics() { return Runner().GetPhysics(); }
ZoltHandling& MotionState::Handling() { return *Zolt::Handling(); }
MotionStateMachine& MotionState::StateMachine() { return Runner().InternalMotionState(); }
Object& MotionState::AnimatingObject() { return Runner().GetObject(); }

SplineTracker& MotionState::Tracker() {
    SplineTracker* tracker = Runner().InternalTracker();
    // The runner has no track while it is between two tracks, so callers must expect this or avoid
    // calling then.
    if (!tracker) ThrowMissing();
    return *tracker;
}

void MotionState::MeetGap(bool hop, bool showAsGapJump) {
    // The jump gives way to a state that is already pending, whereas the fall replaces it.
    if (hop) StateMachine().RequestState(std::make_unique<MotionJumpState>(showAsGapJump));
    else StateMachine().ForceState(std::make_unique<MotionFallState>());
}

bool MotionState::MayRoll() {
    return !Zolt::IsBoosting() && Handling().CanRoll(GetPhysics().TimeSpentNotRolling(), GetPhysics().RollBoosts());
}
