#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"

// Plays a copy of one of the ParticlePlayer's effects at the position of an object. The copy exists only while this
// component is enabled.
class MenuRewardParticleEffect : public Component {
public:
    ENUMERATION(ParticleStyle, MissionSwipe, Subtle, Normal, Special, Super, RankUp)

    static std::string_view ParticleName(ParticleStyle style);
    void PlayParticleEffect();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Object& Target() const { return m_targetTransform ? *m_targetTransform : GetObject(); }

    Ref<Object> m_targetTransform; // if null, this component's own object
    ParticleStyle m_particleStyle = ParticleStyle::Normal;
    bool m_playOnEnable = true, m_parentToTarget = false;

    Ref<ParticleEffect> m_particle;

    DESCRIBE(MenuRewardParticleEffect, Component, m_targetTransform, m_particleStyle, m_playOnEnable, m_parentToTarget,
             PlayParticleEffect)
};
