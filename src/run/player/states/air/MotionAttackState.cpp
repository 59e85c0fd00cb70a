#include "run/player/states/air/MotionAttackState.h"
#include "common/events/EventDispatch.h"
#include "run/player/Respawn.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/collisions/EnemyKills.h"
#include "run/player/looks/Trail.h"
#include "run/player/states/air/MotionPostAttackState.h"

MotionAttackState::MotionAttackState(Enemy& target)
    : m_target(target), m_targetLane(target.CurrentSpline()), m_targetPosition(target.GetObject().Position()) {
    target.BeginAttack();
}

void MotionAttackState::Enter() {
    m_speed = Handling().AttackSpeed();
    Trail::Activate();
    Runner().Contacts().SetEnabled(false);
    EventDispatch::GenerateEvent("OnZoltAttack");
    AnimatingObject().Send("StartAttackAnim");
}

void MotionAttackState::Exit() {
    Trail::Deactivate();
    Runner().Contacts().SetEnabled(true);
}

LightweightTransform MotionAttackState::CalculateNewTransform(const TransformParameters& frame) {
    if (Handling().AttackAccelerationEnabled()) m_speed += Handling().AttackAcceleration() * Clock::FrameTime();
    const Vector3 position =
        MoveTowards(frame.currentTransform.Location(), m_targetPosition, m_speed * Clock::FrameTime());
    if (AboutEqual(position, m_targetPosition)) Arrive();
    return {position, frame.currentTransform.Orientation()};
}

void MotionAttackState::Arrive() {
    // Continue on the lane nearest to the attacked enemy, because the attack may have led the runner away from the old
    // lane.
    Runner().JoinNearestLane(m_targetLane ? *m_targetLane : *Tracker().Target(), m_targetPosition);
    // Forget the target if it has died during the attack. For example, enemies near the runner die when the runner
    // loses a shield.
    if (m_target && !m_target->IsAlive()) m_target = nullptr;
    if (!m_target || m_target->IsAttackableFromAir()) return Attack(false);
    if (Zolt::IsBoosting()) {
        RespawnInPlace(Runner(), false, false);
        return Attack(true);
    }
    m_target->GetObject().Send("OnZoltKill", Runner());
    StateMachine().ForceState(OnSplat(SplatType::Stationary, NameOf(m_target->EnemyName())));
}

void MotionAttackState::Attack(bool fromRespawn) {
    if (m_target) DestroyEnemy(*m_target, Enemy::Kill::Homing, fromRespawn);
    StateMachine().RequestState(std::make_unique<MotionPostAttackState>());
}
