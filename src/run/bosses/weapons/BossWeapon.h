#pragma once
#include "run/lanes/SplineTracker.h"
#include "run/track/obstacles/Hazard.h"

// Base class of the missiles and mines that a boss fires along a lane. A hit costs all rings, or kills a runner without
// rings.
class BossWeapon : public Hazard {
public:
    Ref<Spline> GetSpline() const { return m_tracker ? m_tracker->Target() : nullptr; } // the weapon's lane, or null

    void OnZoltKill(ZoltSplineTracker&) override { Hit(); }
    void OnStumble(ZoltSplineTracker&) override { Hit(); }

protected:
    void OnCreate() override;
    void OnDisable() override;
    // Shows or hides the weapon's model. While the model is hidden, the collider is disabled.
    void SetVisible(bool visible);

    Ref<Object> m_objectToRotate; // the weapon's model, which spins; set in the content files
    std::optional<SplineTracker> m_tracker;

private:
    void Hit();

    Ref<ParticleEffect> m_hitEffect; // set in the content files

    DESCRIBE(BossWeapon, Hazard, m_objectToRotate, m_hitEffect)
};
