#include "run/player/states/air/MotionJumpState.h"
#include "common/events/EventDispatch.h"
#include "progress/stats/StatListener.h"
#include "run/enemies/Enemy.h"
#include "run/player/TargetManager.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/input/ZoltController.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/player/states/air/MotionAttackState.h"
#include "run/player/states/air/MotionDiveState.h"
#include "run/player/states/ground/MotionStumbleState.h"

void MotionJumpState::Enter() {
    m_lastGroundPosition = AnimatingObject().Position();
    GetPhysics().StartJump();
    AnimatingObject().Send("StartJumpAnim", m_isOverGap);
    EventDispatch::GenerateEvent("OnJump");
    StatListener::InvokeStat(StatListener::StatType::Jump);
}

void MotionJumpState::Exit() { Zolt::Controller()->DeactivateAutoJump(); }

LightweightTransform MotionJumpState::CalculateNewTransform(const TransformParameters& frame) {
    const LightweightTransform ground = m_laneChange.Advance();
    m_lastGroundPosition = ground.Location();

    const bool carriedOverGap = Zolt::IsBoosting() && (frame.overGap || frame.overSmallIsland);
    const bool landed = GetPhysics().UpdateJump(carriedOverGap || m_tutorialForcePause);
    const float height = GetPhysics().JumpHeight();
    if (!TryAutoAttack() && landed) Finish(frame.overGap);
    return {ground.Location() + ground.Up() * height, ground.Orientation()};
}

bool MotionJumpState::TryAutoAttack() {
    const TargetManager& targets = *TargetManager::Instance();
    if (!Zolt::Controller()->IsAutoJumpActive() || GetPhysics().JumpHeight() < targets.GetAutoAttackHeight())
        return false;
    Zolt::Controller()->DeactivateAutoJump();
    const Ref<Enemy> enemy = targets.GetAutoAttackTarget();
    if (enemy) StateMachine().RequestState(std::make_unique<MotionAttackState>(*enemy));
    return bool(enemy);
}

void MotionJumpState::Finish(bool overGap) {
    TargetManager::Instance()->NotifyBackOnGround();
    AnimatingObject().Send("StopJumpAnim");
    if (overGap) MeetGap(Zolt::IsBoosting(), true);
    else Land();
}

MotionState::Next MotionJumpState::CreateDiveState(Next afterwards) {
    TargetManager::Instance()->NotifyBackOnGround();
    return std::make_unique<MotionDiveState>(GetPhysics().JumpHeight(), m_laneChange, std::move(afterwards));
}

MotionState::Next MotionJumpState::OnStrafe(SideDirection direction) {
    if (AirStrafe(direction)) Zolt::AudioControl()->PlayStrafeSFX();
    return {};
}

MotionState::Next MotionJumpState::OnDive() { return Zolt::IsBoosting() ? nullptr : CreateDiveState(); }

MotionState::Next MotionJumpState::OnAttack(Vector2 tapPosition) {
    if (Zolt::Controller()->IsAutoJumpActive()) return {};
    const Ref<Enemy> enemy = TargetManager::Instance()->GetClosestAutoAttackableTarget(tapPosition);
    return enemy ? std::make_unique<MotionAttackState>(*enemy) : CreateDiveState();
}

MotionState::Next MotionJumpState::OnStumble() {
    m_queuedState.Queue(std::make_unique<MotionStumbleState>());
    return {};
}

MotionState::Next MotionJumpState::OnSpring(const SpringLaunch& launch) {
    Next ascent = MotionState::OnSpring(launch);
    return Zolt::IsBoosting() ? std::move(ascent) : CreateDiveState(std::move(ascent));
}

MotionState::Next MotionJumpState::OnSetPiece() { return CreateDiveState(MotionState::OnSetPiece()); }
