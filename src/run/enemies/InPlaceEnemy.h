#pragma once
#include "run/enemies/BaseEnemyBehaviour.h"

class InPlaceEnemy : public BaseEnemyBehaviour {
public:
    Track::Lane EnemyGetLane() const override { return m_lane; }
    void EnemyOnZoltKill() override { SetAnimationTrigger(m_attackTrigger); }

private:
    void EnemyStartBehaviour() override;

    std::string m_attackTrigger = "attack";

    Track::Lane m_lane = Track::Lane::Middle;

    DESCRIBE(InPlaceEnemy, BaseEnemyBehaviour, m_attackTrigger)
};
