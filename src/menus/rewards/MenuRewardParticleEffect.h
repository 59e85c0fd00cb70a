#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"

// Celebrates at an element of a screen with a copy of one of the ParticlePlayer's effects. The copy lasts while this is
// enabled.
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

    Ref<Object> m_targetTransform; // its own object, if none
    ParticleStyle m_particleStyle = ParticleStyle::Normal;
    bool m_playOnEnable = true, m_parentToTarget = false;

    Ref<ParticleEffect> m_particle;

    DESCRIBE(MenuRewardParticleEffect, Component, m_targetTransform, m_particleStyle, m_playOnEnable, m_parentToTarget,
             PlayParticleEffect)
};
