#pragma once
#include "run/lanes/SplineTracker.h"
#include "run/track/obstacles/Hazard.h"

// What a boss throws at the runner, along a lane. It costs him his rings, and kills one who has none. The boss's pool
// takes it back after a while.
class BossWeapon : public Hazard {
public:
    Ref<Spline> GetSpline() const { return m_tracker ? m_tracker->Target() : nullptr; } // of its lane

    void OnZoltKill(ZoltSplineTracker&) override { Hit(); }
    void OnStumble(ZoltSplineTracker&) override { Hit(); }

protected:
    void OnCreate() override;
    void OnDisable() override;
    // The model and the collider.
    void SetVisible(bool visible);

    Ref<Object> m_objectToRotate; // authored: the model
    std::optional<SplineTracker> m_tracker;

private:
    void Hit();

    Ref<ParticleEffect> m_hitEffect; // authored

    DESCRIBE(BossWeapon, Hazard, m_objectToRotate, m_hitEffect)
};
