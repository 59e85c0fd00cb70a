#include "run/player/states/springs/MotionSpringBossAttackState.h"
#include "common/events/EventDispatch.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/ZoltPhysics.h"
#include "run/player/states/MotionStateMachine.h"
#include "run/player/states/springs/MotionSpringBossFinishState.h"

using BossGesture = BossBattleSystem::GestureSettings::Types;

void MotionSpringBossAttackState::Enter() {
    MotionSpringState::Enter();
    using Self = MotionSpringBossAttackState;
    EventDispatch::RegisterInterest("BossSpringGestureSuccess", this, &Self::Event_BossSpringGestureSuccess);
    EventDispatch::RegisterInterest("BossSpringGestureFailure", this, &Self::Event_BossSpringGestureFailure);
}

void MotionSpringBossAttackState::Exit() {
    EventDispatch::UnregisterInterest("BossSpringGestureSuccess", this);
    EventDispatch::UnregisterInterest("BossSpringGestureFailure", this);
}

MotionState::Next MotionSpringBossAttackState::OnStrafe(SideDirection direction) {
    return Swipe(direction == SideDirection::Left ? CartesianDir::Left : CartesianDir::Right);
}

MotionState::Next MotionSpringBossAttackState::Swipe(CartesianDir direction) {
    EventDispatch::GenerateEvent("OnBossGestureInput", 0.0f, BossGesture(direction));
    return {};
}

// Sends the tap to the BossTargetReticule, which checks the timing.
MotionState::Next MotionSpringBossAttackState::OnAttack(Vector2) {
    EventDispatch::GenerateEvent("OnGestureInput", BossGesture::TapOnScreen);
    return {};
}

void MotionSpringBossAttackState::Event_BossSpringGestureSuccess() {
    if (!BossBattleSystem::Instance()) return;
    EventDispatch::GenerateEvent("OnBossAttackGestureEndSuccess");
    MoveToNextState();
}

void MotionSpringBossAttackState::Event_BossSpringGestureFailure() {
    if (!BossBattleSystem::Instance()) return;
    EventDispatch::GenerateEvent("OnBossAttackGestureEndFailure", GetPhysics().JumpTimeRemaining());
    MoveToNextState();
}

void MotionSpringBossAttackState::MoveToNextState() const {
    StateMachine().RequestState(std::make_unique<MotionSpringBossFinishState>(m_launch));
}
