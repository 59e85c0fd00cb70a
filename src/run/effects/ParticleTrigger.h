#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"

// Plays the effect of its object whenever it is enabled again, and stops it when it is disabled. The first time is left
// to the effect's own automatic playing.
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
