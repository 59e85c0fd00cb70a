#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"

// Stops the particle effect on the same object when this component is disabled, and restarts the effect when this
// component is enabled again.
class ParticleTrigger : public Component {
public:
    void StartEmit();
    void StopEmit();

protected:
    void OnStart() override { m_particleSystem = GetObject().Find<ParticleEffect>(); }
    void OnEnable() override { StartEmit(); }
    void OnDisable() override { StopEmit(); }

private:
    bool m_clearOnPlay = false, m_disableOnStop = false;
    Ref<ParticleEffect> m_particleSystem;

    DESCRIBE(ParticleTrigger, Component, m_clearOnPlay, m_disableOnStop, StartEmit, StopEmit)
};
