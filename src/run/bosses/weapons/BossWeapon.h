#pragma once
#include "run/lanes/SplineTracker.h"
#include "run/track/obstacles/Hazard.h"

// Base class of the missiles and mines that a boss fires along a lane. A hit costs all rings, or kills a runner without
// rings.
class BossWeapon : public Hazard {
public:
    Ref<Spline> GetSpline() const { return m_tracker ? m_tracker->Target() : nullptr; } // the weapon's lane, or null

    void OnZoltKill(ZoltSplineTracker&) override { PlayHitSound(); }
    void OnStumble(ZoltSplineTracker&) override { PlayHitSound(); }

protected:
    void OnCreate() override;
    void OnDisable() override;

    Ref<Object> m_objectToRotate; // the weapon's model, which spins
    std::optional<SplineTracker> m_tracker;

private:
    static void PlayHitSound();

    DESCRIBE(BossWeapon, Hazard, m_objectToRotate)
};
