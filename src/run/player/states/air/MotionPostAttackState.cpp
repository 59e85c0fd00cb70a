#include "run/player/states/air/MotionPostAttackState.h"
#include "common/events/EventDispatch.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/enemies/Enemy.h"
#include "run/player/TargetManager.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/MotionMonitor.h"
#include "run/player/states/air/MotionAttackState.h"
#include "run/player/states/air/MotionDiveState.h"

namespace {

constexpr float arcInJumpHeights = 3;
// How far the runner can move and turn towards the lane in one frame.
constexpr float catchUpDistance = 10, catchUpDegrees = 5;
constexpr float queuedAttackProgress = 0.5f;

}

void MotionPostAttackState::Enter() {
    m_lastGroundPosition = AnimatingObject().Position();
    GetPhysics().StartJump();
    TargetManager::Instance()->NotifyAttack();
    Zolt::GetMotionMonitor()->SetStatic();
}

void MotionPostAttackState::Exit() {
    TargetManager::Instance()->NotifyEndOfAttacking();
    Zolt::GetMotionMonitor()->SetMoving();
}

LightweightTransform MotionPostAttackState::CalculateNewTransform(const TransformParameters& frame) {
    const LightweightTransform ground = AdvanceOnGround(frame.currentTransform.Orientation());
    m_lastGroundPosition = ground.Location();
    const bool landed = GetPhysics().UpdateJump(false);
    const float height = arcInJumpHeights * GetPhysics().JumpHeight();

    if (Next attack = TakeQueuedAttack()) StateMachine().RequestState(std::move(attack));
    else if (landed) Finish();
    return {ground.Location() + Direction::up * height, ground.Orientation()};
}

// Moves the runner ahead by one frame, and returns the new position on the ground. If the attack has ended beside the
// lane, moves the runner back to the lane.
LightweightTransform MotionPostAttackState::AdvanceOnGround(Quaternion heading) {
    if (m_laneChange.IsUnderWay()) return m_laneChange.Advance();
    Tracker().UpdatePosition();
    return Tracker().SmoothTowardsTargetPosition({m_lastGroundPosition, heading}, catchUpDistance, catchUpDegrees,
                                                 false);
}

MotionState::Next MotionPostAttackState::TakeQueuedAttack() {
    TargetManager& targets = *TargetManager::Instance();
    if (!targets.IsAttackQueued() || GetPhysics().JumpProgress() < queuedAttackProgress) return {};
    return OnAttack(targets.ConsumeAttack());
}

void MotionPostAttackState::Finish() {
    TargetManager::Instance()->NotifyBackOnGround();
    EventDispatch::GenerateEvent("OnZoltAttackEnd");
    AnimatingObject().Send("StopRollAnim");
    Land();
}

MotionState::Next MotionPostAttackState::OnStrafe(SideDirection direction) {
    AirStrafe(direction);
    return {};
}

MotionState::Next MotionPostAttackState::OnDive() {
    if (TutorialProgress::IsTrackTutorialEnabled()) return {};
    TargetManager::Instance()->Deactivate();
    return std::make_unique<MotionDiveState>(GetPhysics().JumpHeight(), m_laneChange);
}

MotionState::Next MotionPostAttackState::OnAttack(Vector2 tapPosition) {
    const Ref<Enemy> enemy = TargetManager::Instance()->GetClosestAutoAttackableTarget(tapPosition);
    return enemy ? std::make_unique<MotionAttackState>(*enemy) : nullptr;
}
