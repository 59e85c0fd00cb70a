#pragma once
#include "run/player/collisions/CollisionResolver.h"

// The collision rule for mines and spikes: a runner with rings stumbles and loses them, a runner without rings dies.
class RingLossResolver final : public CollisionResolver {
public:
    explicit RingLossResolver(ResolutionType death) : CollisionResolver(death), m_death(death) {}

private:
    void ProcessMotionState(const MotionState& state, bool heldRings, bool ghosted) override;

    const ResolutionType m_death;
};
