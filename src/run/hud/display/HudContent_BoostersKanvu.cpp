#include "run/hud/display/HudContent_BoostersKanvu.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/bosses/BossPhases.h"

REGISTER_TYPE(HudContent_BoostersKanvu);

void HudContent_BoostersKanvu::OnCreate() {
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &HudContent_BoostersKanvu::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnHudVisible", this, &HudContent_BoostersKanvu::Event_OnHudVisible);
    EventDispatch::RegisterInterest("OnBossBattlePhaseStart", this,
                                    &HudContent_BoostersKanvu::Event_OnBossBattlePhaseStart);
    EventDispatch::RegisterInterest("OnBoosterActivated", this, &HudContent_BoostersKanvu::Event_OnBoosterActivated);
    Event_OnNewGameStarted();
}

void HudContent_BoostersKanvu::OnUpdate() {
    if (m_hudShown) ShowBoosters(false);
}

void HudContent_BoostersKanvu::InitialiseDisplay() {
    m_activeCount = 0;
    for (int slot = 0; slot < Boosters::BoostersSlots; ++slot) {
        const Ref<Sprite> icon = GetSpriteForBooster(Boosters::GetActiveBoosters()[slot]);
        m_boosterAnimations[slot]->GetObject().SetActive(bool(icon));
        if (!icon) continue;
        m_boosterImages[slot]->SetOverrideSprite(icon);
        ++m_activeCount;
    }
    if (m_activeCount == 0) m_boostersAnimator->GetObject().SetActive(false);
}

void HudContent_BoostersKanvu::ShowBoosters(bool skipAnimation) {
    if (m_visible || m_bossIntro || m_activeCount == 0) return;
    m_visible = true;
    m_boostersAnimator->GetObject().SetActive(true);
    if (!skipAnimation) m_boostersAnimator->SetTrigger("show");
}

void HudContent_BoostersKanvu::HideBoosters() {
    if (std::exchange(m_visible, false)) m_boostersAnimator->GetObject().SetActive(false);
}

Ref<Sprite> HudContent_BoostersKanvu::GetSpriteForBooster(PowerUpType type) const {
    using enum PowerUpType;
    constexpr std::array iconOrder{Booster_EnemyComboBonus, Booster_RingStreakBonus, Booster_SpringBonus,
                                   Booster_GoldenEnemy, Booster_ScoreMultiplier};
    const auto found = std::ranges::find(iconOrder, type);
    return found == iconOrder.end() ? nullptr : m_boosterIcons[found - iconOrder.begin()];
}

void HudContent_BoostersKanvu::PlayAudio(PowerUpType type) const {
    if (type == PowerUpType::Booster_RingStreakBonus) Audio::PlayClip(m_ringStreakAudio, false, 1);
    if (type == PowerUpType::Booster_EnemyComboBonus) Audio::PlayClip(m_enemyComboAudio, false, 1);
}

void HudContent_BoostersKanvu::Event_OnNewGameStarted() {
    InitialiseDisplay();
    HideBoosters();
    m_hudShown = m_bossIntro = false;
}

void HudContent_BoostersKanvu::Event_OnHudVisible(bool visible) {
    m_hudShown = (m_hudShown || visible) && !TutorialProgress::IsTrackTutorialEnabled();
}

void HudContent_BoostersKanvu::Event_OnBossBattlePhaseStart(int phase) {
    if (IsBossPhase(phase, BossPhaseType::Intro, BossPhaseType::Vulnerable)) {
        m_bossIntro = true;
        HideBoosters();
    } else if (IsBossPhase(phase, BossPhaseType::Attack1, BossPhaseType::Finish)) {
        m_bossIntro = false;
        ShowBoosters(true);
    }
}

void HudContent_BoostersKanvu::Event_OnBoosterActivated(PowerUpType type) {
    const int slot = Boosters::ActiveSlotOf(type);
    if (slot == Boosters::NoSlot) return;
    m_boosterAnimations[slot]->SetTrigger("highlight");
    PlayAudio(type);
}
