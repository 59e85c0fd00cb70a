#pragma once
#include "run/player/collisions/CollisionResolver.h"

// The rule of mines and spikes: they cost the runner his rings, and kill one who has none.
class RingLossResolver final : public CollisionResolver {
public:
    explicit RingLossResolver(ResolutionType death) : CollisionResolver(death), m_death(death) {}

private:
    void ProcessMotionState(const MotionState& state, bool heldRings, bool ghosted) override;

    const ResolutionType m_death;
};
