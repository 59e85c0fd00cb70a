#pragma once
#include "engine/base/Enumeration.h"

class MotionState;

// A hazard's rule for what touching it means. The hazard owns it; the runner asks it and applies the outcome.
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
    // Sets the resolution for this contact.
    virtual void ProcessMotionState(const MotionState& /*state*/, bool /*heldRings*/, bool /*ghosted*/) {}

private:
    ResolutionType m_resolution;
};
