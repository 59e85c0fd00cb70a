#pragma once
#include "run/player/states/air/MotionAirborneState.h"

// The high jump after destroying an enemy. During it, the runner can attack the next enemy.
class MotionPostAttackState final : public MotionAirborneState {
public:
    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    Next OnStrafe(SideDirection direction) override;
    Next OnDive() override;
    Next OnAttack(Vector2 tapPosition) override;

private:
    LightweightTransform AdvanceOnGround(Quaternion heading);
    Next TakeQueuedAttack();
    void Finish();
};
