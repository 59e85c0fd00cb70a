#include "run/enemies/BaseEnemyBehaviour.h"
#include "run/enemies/Enemy.h"
#include "run/player/TargetManager.h"

REGISTER_TYPE(BaseEnemyBehaviour);

void BaseEnemyBehaviour::OnCreate() { m_enemy = GetObject().Get<Enemy>(); }

void BaseEnemyBehaviour::EnemyOnPlace() {
    m_prepared = false;
    if (const Ref<TargetManager> targets = TargetManager::Instance()) targets->AddTarget(*m_enemy);
    EnemyStartBehaviour();
    StartActing();
}

void BaseEnemyBehaviour::EnemyOnZoltMovement(const MovementInfo& info) {
    if (m_prepared || m_enemy->TrackDistance() - info.newTrackPosition > m_prepareRange) return;
    m_prepared = true;
    SetAnimationTrigger(m_prepareTrigger);
}

void BaseEnemyBehaviour::EnemyOnRetire() {
    StopRoutines();
    if (const Ref<TargetManager> targets = TargetManager::Instance()) targets->RemoveTarget(*m_enemy);
}

void BaseEnemyBehaviour::SetAnimationTrigger(std::string_view trigger) const {
    if (m_animator) m_animator->SetTrigger(trigger);
}

Direction_2D BaseEnemyBehaviour::InitialHeading() const {
    switch (m_enemy->InitialDirection()) {
    case EnemyDirection::ToPlayersRight: return Direction_2D::Right;
    case EnemyDirection::ToPlayersLeft: return Direction_2D::Left;
    default: return Direction_2D::Forwards;
    }
}

Track::Lane BaseEnemyBehaviour::LaneOfPlacement() const {
    return m_enemy->CurrentTrack()->GetLaneOfSpline(m_enemy->CurrentSpline());
}
