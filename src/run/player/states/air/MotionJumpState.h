#pragma once
#include "run/player/states/air/MotionAirborneState.h"

// The ordinary jump; also the start of an attack from the ground, and the hop of a boosted runner over a gap.
class MotionJumpState final : public MotionAirborneState {
public:
    explicit MotionJumpState(bool isOverGap = false) : m_isOverGap(isOverGap) {}

    // If `pause` is true, the jump stops at its highest point until PauseJump(false) is called. Used by the tutorial.
    void PauseJump(bool pause) { m_tutorialForcePause = pause; }

    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    Next OnStrafe(SideDirection direction) override;
    Next OnDive() override;
    Next OnAttack(Vector2 tapPosition) override;
    Next OnStumble() override;
    Next OnSpring(const SpringLaunch& launch) override;
    Next OnSetPiece() override;

private:
    Next CreateDiveState(Next afterwards = {});
    bool TryAutoAttack();
    void Finish(bool overGap);

    bool m_isOverGap;
    bool m_tutorialForcePause = false;
};
