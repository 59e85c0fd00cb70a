#pragma once
#include "run/player/states/springs/MotionSpringState.h"
#include "shell/gestures/CartesianDir.h"

// The runner hangs in front of the boss. Gestures are sent to the BossAttack, until it has succeeded or failed.
class MotionSpringBossAttackState final : public MotionSpringState {
public:
    explicit MotionSpringBossAttackState(const SpringLaunch& launch) : m_launch(launch) {}

    void Enter() override;
    void Exit() override;

    Next OnJump() override { return Swipe(CartesianDir::Up); }
    Next OnRoll() override { return Swipe(CartesianDir::Down); }
    Next OnStrafe(SideDirection direction) override;
    Next OnAttack(Vector2 tapPosition) override;

private:
    static Next Swipe(CartesianDir direction);
    void Event_BossSpringGestureSuccess();
    void Event_BossSpringGestureFailure();
    void MoveToNextState() const;

    SpringLaunch m_launch;
};
