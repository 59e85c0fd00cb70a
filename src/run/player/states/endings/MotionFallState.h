#pragma once
#include "run/player/states/endings/MotionDeathState.h"

namespace engine {
class RigidBody;
}

// The fall into a gap, moved by a rigid body. Ends when the runner reaches the water, or after a time limit.
class MotionFallState final : public MotionDeathState {
public:
    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;
    bool IsFalling() const override { return true; }

private:
    void RemoveBody();

    Ref<RigidBody> m_rigidBody;
    float m_deathTimer = 0;
};
