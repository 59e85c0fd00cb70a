#include "run/bosses/looks/BossVisualController.h"
#include "common/time/IndependantTimeDelta.h"
#include "core/maths/Utils.h"
#include "run/bosses/behaviours/BossMissileChase.h"

REGISTER_TYPE(BossVisualController);

void BossVisualController::OnCreate() {
    const auto tagged = [this](std::string_view tag) {
        const Ref<Object> holder = Utils::FindTagInChildren(GetObject(), tag);
        return holder ? holder->Find<Renderer>() : nullptr;
    };
    m_actualBossRenderer = tagged("BossRenderer");
    m_bossVehicleRenderer = tagged("BossVehicleRenderer");
    GetObject().FindAllBelow(m_renderers, Include::Inactive);
    SetVisibility(false);
}

void BossVisualController::OnLateUpdate() {
    if (m_visible != m_currentlyVisible) SetVisibility(m_visible);
    if (m_flashTimer <= 0) return;
    m_flashTimer -= IndependantTimeDelta::Delta();
    const bool blinksOut = m_flashTimer > 0 && FloorToInt(m_flashTimer * m_flashFrequency * 2) % 2 == 1;
    SetPartVisibility(m_flashPart, m_currentlyVisible && !blinksOut);
}

void BossVisualController::Flash(Part part) {
    SetPartVisibility(m_flashPart, m_currentlyVisible);
    m_flashPart = part;
    m_flashTimer = m_flashTimePerHit;
}

void BossVisualController::SetVisibility(bool visible) {
    for (const Ref<Renderer>& renderer : m_renderers) renderer->SetEnabled(visible);
    m_currentlyVisible = visible;
}

void BossVisualController::SetPartVisibility(Part part, bool visible) const {
    if (part != Part::Vehicle && m_actualBossRenderer) m_actualBossRenderer->SetEnabled(visible);
    if (part != Part::Boss && m_bossVehicleRenderer) m_bossVehicleRenderer->SetEnabled(visible);
}

// Restarts the effect if it is still playing.
void BossVisualController::Play(Effect effect) {
    if (!effect) return;
    effect->Stop();
    effect->Play();
}

void BossVisualController::PlaySpawnMissileEffect() const {
    if (GetObject().Get<BossMissileChase>().MissileLauncher() == 1) PlaySpawnMissileEffect2();
    else PlaySpawnMissileEffect1();
}

void BossVisualController::PlayAttackImpactEffect(int attackIndex) const {
    if (attackIndex >= 0 && attackIndex < std::ssize(m_AttackImpactEffects)) Play(m_AttackImpactEffects[attackIndex]);
}
