#include "run/player/states/ground/MotionRunningState.h"
#include "run/enemies/Enemy.h"
#include "run/player/TargetManager.h"
#include "run/player/Zolt.h"
#include "run/player/input/ZoltController.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/player/states/ground/MotionGroundStrafeState.h"
#include "run/player/states/ground/MotionRollState.h"

MotionState::Next MotionRunningState::OnJump() {
    return Zolt::IsBoosting() ? nullptr : std::make_unique<MotionJumpState>();
}

MotionState::Next MotionRunningState::OnStrafe(SideDirection direction) {
    return MotionGroundStrafeState::Create(direction);
}

MotionState::Next MotionRunningState::OnRoll() { return MayRoll() ? std::make_unique<MotionRollState>() : nullptr; }

MotionState::Next MotionRunningState::OnAttack(Vector2 tapPosition) {
    TargetManager& targets = *TargetManager::Instance();
    const Ref<Enemy> enemy = targets.GetClosestAutoAttackableTarget(tapPosition);
    if (!enemy || !targets.IsFloorTargetingEnabled()) return OnRoll();

    Zolt::Controller()->ActivateAutoJump();
    enemy->BeginAttack();
    targets.SetAutoAttackTarget(enemy);
    return std::make_unique<MotionJumpState>();
}
