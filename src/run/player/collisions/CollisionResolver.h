#pragma once
#include "engine/base/Enumeration.h"

class MotionState;

// Decides what happens when the runner touches a hazard. Owned by the hazard; the runner applies the result.
class CollisionResolver {
public:
    ENUMERATION(ResolutionType, Nothing, ZoltDeath, EnemyDeath, ZoltStumble, ZoltKnockedLeft, ZoltKnockedRight,
                ZoltDieForwards)

    virtual ~CollisionResolver() = default;

    ResolutionType Resolve(const MotionState& state, bool heldRings, bool ghosted) {
        ProcessMotionState(state, heldRings, ghosted);
        return m_resolution;
    }
    ResolutionType Resolution() const { return m_resolution; }
    void SetResolution(ResolutionType resolution) { m_resolution = resolution; }

protected:
    explicit CollisionResolver(ResolutionType resolution) : m_resolution(resolution) {}
    // Overrides decide the outcome of the collision from the runner's state, and pass it to SetResolution().
    virtual void ProcessMotionState(const MotionState& /*state*/, bool /*heldRings*/, bool /*ghosted*/) {}

private:
    ResolutionType m_resolution;
};
