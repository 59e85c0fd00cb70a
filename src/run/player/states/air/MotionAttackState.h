#pragma once
#include "run/player/states/MotionState.h"

class Enemy;
class Spline;

// The straight flight at an enemy. Gestures and collisions are ignored until the runner arrives.
class MotionAttackState final : public MotionState {
public:
    // Notifies the enemy that it is being attacked.
    explicit MotionAttackState(Enemy& target);

    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;
    bool IsFlying() const override { return true; }

private:
    void Arrive();
    void Attack(bool fromRespawn);

    Ref<Enemy> m_target;
    Ref<Spline> m_targetLane;
    Vector3 m_targetPosition;
    float m_speed = 0;
};
