#include "run/enemies/InPlaceEnemy.h"
#include "run/enemies/Enemy.h"

REGISTER_TYPE(InPlaceEnemy);

void InPlaceEnemy::EnemyStartBehaviour() {
    m_lane = LaneOfPlacement();
    SetAnimationTrigger(m_attackTrigger);
    m_enemy->RotateToWaypointDirection(InitialHeading());
}
