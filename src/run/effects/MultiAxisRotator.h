#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"

// Spins the effect of its object while that plays, except at the lowest quality.
class MultiAxisRotator : public Component {
protected:
    void OnCreate() override { m_particleSystem = GetObject().Find<ParticleEffect>(); }
    void OnUpdate() override;

private:
    Vector3 m_angleVelocity; // degrees a second
    float m_multiplier = 1;
    Ref<ParticleEffect> m_particleSystem;

    DESCRIBE(MultiAxisRotator, Component, m_angleVelocity, m_multiplier)
};
