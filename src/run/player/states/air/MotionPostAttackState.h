#pragma once
#include "run/player/states/air/MotionAirborneState.h"

// The high bounce off a destroyed enemy, from which the next one can be attacked.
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
