#include "menus/rewards/MenuRewardParticleEffect.h"
#include "run/effects/ParticlePlayer.h"

REGISTER_TYPE(MenuRewardParticleEffect);

std::string_view MenuRewardParticleEffect::ParticleName(ParticleStyle style) {
    static constexpr std::string_view names[] = {"Mission_Complete", "Booster_Assigned", "WoF_Get",
                                                 "RosettePop",       "Character_Get",    "NewRankUp"};
    return std::size_t(style) < std::size(names) ? names[int(style)] : "";
}

void MenuRewardParticleEffect::OnEnable() {
    const Ref<ParticleEffect> original = ParticlePlayer::GetParticleSystem(ParticleName(m_particleStyle));
    if (!original) return;
    m_particle = CopyOf(*original);
    m_particle->GetObject().SetPosition(Target().Position());
    if (m_parentToTarget) m_particle->GetObject().SetParent(Target());
    if (m_playOnEnable) ParticlePlayer::Play(m_particle);
}

void MenuRewardParticleEffect::PlayParticleEffect() {
    if (!m_particle) return;
    m_particle->GetObject().SetPosition(Target().Position());
    ParticlePlayer::Play(m_particle);
}

void MenuRewardParticleEffect::OnDisable() {
    if (!m_particle) return;
    ParticlePlayer::Stop(m_particle);
    std::exchange(m_particle, nullptr)->GetObject().Destroy();
}
