#pragma once
#include "run/player/states/endings/MotionDeathState.h"

namespace engine {
class RigidBody;
}

// The fall into a gap. A rigid body carries him down, until he vanishes in the water or the clouds, or the time is up.
class MotionFallState final : public MotionDeathState {
public:
    void Enter() override;
    void Exit() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;
    bool IsFalling() const override { return true; }

private:
    void RemoveBody();

    Ref<RigidBody> m_rigidBody;
    float m_surface = 0, m_deathTimer = 0;
};
