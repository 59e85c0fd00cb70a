// The runner's answers to gestures.
#include "progress/stats/PlayerStats.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/powerups/monitors/VriskMeter.h"

using Gesture = MotionState::GestureType;
using Stat = PlayerStats::StatNames;

bool ZoltSplineTracker::IsReadyForGesture(Gesture gesture) const {
    if (!Enabled() || !CurrentState() || !m_internalTracker) return false;
    return BossBattleSystem::IsGestureValid(BossBattleSystem::GestureSettings::Types(gesture)); // by its number
}

bool ZoltSplineTracker::IsStrafeFlipped() const { return BossBattleSystem::IsGestureStrafeFlipped(); }

void ZoltSplineTracker::Strafe(SideDirection direction) {
    if (!IsReadyForGesture(Gesture::Strafe)) return;
    if (IsStrafeFlipped()) direction = direction == SideDirection::Left ? SideDirection::Right : SideDirection::Left;
    // A lane change moves the tracker at once, so it must be made by the state that will carry it out.
    m_motionStateMachine.ActivatePendingState();
    m_motionStateMachine.RequestState(CurrentState()->OnStrafe(direction));
}

void ZoltSplineTracker::Jump() {
    if (IsReadyForGesture(Gesture::Jump)) m_motionStateMachine.RequestState(CurrentState()->OnJump());
}

void ZoltSplineTracker::Roll() {
    if (!IsReadyForGesture(Gesture::Roll)) return;
    MotionState::Next roll = CurrentState()->OnRoll();
    if (!roll) return;
    m_motionStateMachine.RequestState(std::move(roll));
    PlayerStats::IncreaseStat(Stat::Rolls_Total, 1);
    if (GetLane() == Track::Lane::Middle) PlayerStats::IncreaseStat(Stat::RollsMiddle_Total, 1);
}

void ZoltSplineTracker::Dive() {
    if (!IsReadyForGesture(Gesture::Dive)) return;
    MotionState::Next dive = CurrentState()->OnDive();
    if (!dive) return;
    m_motionStateMachine.RequestState(std::move(dive));
    if (IsTrackerAvailable() && GetLane() == Track::Lane::Middle) PlayerStats::IncreaseStat(Stat::RollsMiddle_Total, 1);
}

void ZoltSplineTracker::Tap(Vector2 screenPosition) {
    if (!IsReadyForGesture(Gesture::Tap) || VriskMeter::RequestingVrisk() || VriskMeter::IsVrisking()) return;
    // Asking locks an enemy. Only a jump that is already on its way could still carry that attack out.
    const Ref<MotionState> pending = m_motionStateMachine.PendingState();
    if (pending && !pending->Is<MotionJumpState>()) return;
    m_motionStateMachine.RequestState(CurrentState()->OnAttack(screenPosition));
}
