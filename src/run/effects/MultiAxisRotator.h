#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"

// Rotates the particle effect on the same object while the effect is playing, except at the lowest quality level.
class MultiAxisRotator : public Component {
protected:
    void OnCreate() override { m_particleSystem = GetObject().Find<ParticleEffect>(); }
    void OnUpdate() override;

private:
    Vector3 m_angleVelocity; // degrees per second
    float m_multiplier = 1;
    Ref<ParticleEffect> m_particleSystem;

    DESCRIBE(MultiAxisRotator, Component, m_angleVelocity, m_multiplier)
};
