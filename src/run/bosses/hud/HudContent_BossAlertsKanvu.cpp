/*
 * Turns the events of a boss battle into banners, hints and the target reticule. OnStart registers
 * the handlers, which cover the battle from the intro banners through the hints and the reticule
 * to the result and the clean-up. The overlay as a whole is shown and hidden through the canvas
 * group's alpha, without deactivating this object. m_isTelling tells the pause handler whether
 * there is anything to show again, and m_bossBonusScore collects points from the intro until the
 * result.
 */
#include "run/bosses/hud/HudContent_BossAlertsKanvu.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/LocalisedStringProperties.h"
#include "common/localisation/StringTable.h"
#include "run/bosses/BossState.h"
#include "run/content/BossContentManager.h"

REGISTER_TYPE(HudContent_BossAlertsKanvu);

namespace {

// Hides `display` if there is no text.
void ShowHint(Object& display, std::string_view textId) {
    display.SetActive(!textId.empty());
    // The search includes inactive objects, since the text may sit on a child that is switched
    // off.
    if (!textId.empty())
        display.FindBelow<LocalisedStringProperties>(Include::Inactive)->SetLocalisationIDAndUpdateText(textId);
}

}

void HudContent_BossAlertsKanvu::OnStart() {
    using Self = HudContent_BossAlertsKanvu;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("OnBossBattleIntroStart", &Self::Event_OnBossBattleIntroStart);
    listen("OnBossBattleIntroEnd", &Self::Event_OnBossBattleIntroEnd);
    listen("OnBossBattlePhaseStart", &Self::Event_OnBossBattlePhaseStart);
    listen("OnAttackTheBossHintPrompt", &Self::Event_OnAttackTheBossHintPrompt);
    listen("OnBossReticuleShow", &Self::Event_OnBossReticuleShow);
    listen("OnBossHitScoreAwarded", &Self::Event_OnBossHitScoreAwarded);
    listen("OnAttackTheBossFailPrompt", &Self::Event_OnAttackTheBossFailPrompt);
    listen("OnBossBattleOutroStart", &Self::Event_OnBossBattleOutroStart);
    listen("OnBossBattleOutroEnd", &Self::Event_OnBossBattleOutroEnd);
    listen("OnBossBattleEnd", &Self::Event_OnBossBattleEnd);
    listen("PauseGameState", &Self::Event_PauseGameState);
}

void HudContent_BossAlertsKanvu::Event_OnBossBattleIntroStart() {
    if (!BossBattleSystem::Instance()) return;
    // Lets the end of a pause show the overlay again; outside a battle it stays hidden.
    m_isTelling = true;
    ToggleCanvasGroupAlpha(true);
    // Without a key, the previous name stays.
    if (const std::string_view key = BossContentManager::GetDisplayNameKey(BossState::CurrentBossName()); !key.empty())
        m_bossName = StringTable::GetString(key);
    if (const Ref<Sprite> logo = BossState::GetLogo()) m_logoToShow = logo;
    // Starts the sum afresh: a base of 500 and hits of 100 and 200 end up as +800.
    m_bossBonusScore = BossBattleSystem::Instance()->BaseScore();
    for (const Ref<QVSlideAnimator>& banner : m_bossIntroDisplay) banner->SlideOn();
}

void HudContent_BossAlertsKanvu::Event_OnBossBattleIntroEnd() {
    for (const Ref<QVSlideAnimator>& banner : m_bossIntroDisplay) banner->SlideOff();
}

void HudContent_BossAlertsKanvu::Event_OnBossBattlePhaseStart(int phaseIndex) {
    const BossBattleSystem::Phase* phase = BossBattleSystem::GetPhase(phaseIndex);
    // Other phases show no dodge hint, and a phase that isn't found is ignored.
    if (phase && phase->type == BossBattleSystem::Phase::Types::Attack1)
        ShowHint(*m_dodgeDisplay, BossState::GetDodgeHintStringID());
}

void HudContent_BossAlertsKanvu::Event_OnAttackTheBossHintPrompt() {
    ShowHint(*m_attackPromptDisplay, BossState::GetAttackHintStringID());
}

// Shows the reticule if a tap is asked for. Swipes are shown by another overlay.
void HudContent_BossAlertsKanvu::Event_OnBossReticuleShow(const BossAttack::BossAttackInfo& attack) {
    if (attack.gestureDir != CartesianDir::None) return;
    // SetHitBox must follow in the same frame, because the reticule switches itself off in
    // OnLateUpdate while it has no hit box.
    m_reticuleDisplay->GetObject().SetActive(true);
    m_reticuleDisplay->SetHitBox(attack.hitPoint.transform);
    m_reticuleDisplay->PlayReticuleAnim();
}

void HudContent_BossAlertsKanvu::Event_OnAttackTheBossFailPrompt() {
    // The failure hint takes the place of the prompt.
    m_attackPromptDisplay->SetActive(false);
    m_failHintDisplay->SetActive(true);
}

void HudContent_BossAlertsKanvu::Event_OnBossBattleOutroStart() {
    const Ref<BossAttack> attack = BossAttack::Current();
    // The result comes from the current attack, so without one no banner slides on.
    if (!attack) return;
    m_failHintDisplay->SetActive(false);
    m_won = attack->AttackSuccess();
    m_attackResult = StringTable::GetString(m_won ? "BOSS_WIN_TEXT"_text : "BOSS_FAIL_TEXT"_text);
    // The bonus is formatted whether or not the boss was beaten.
    m_score = "+" + LanguageUtils::FormatNumber(m_bossBonusScore);
    for (const Ref<QVSlideAnimator>& banner : m_bossOutroDisplay) banner->SlideOn();
}

void HudContent_BossAlertsKanvu::Event_OnBossBattleOutroEnd() {
    for (const Ref<QVSlideAnimator>& banner : m_bossOutroDisplay) banner->SlideOff();
}

// Hides all messages. Some are still visible if the run ends during the battle.
void HudContent_BossAlertsKanvu::Event_OnBossBattleEnd() {
    m_isTelling = false;
    ToggleCanvasGroupAlpha(false);
    for (const Ref<Object>& hint : {m_dodgeDisplay, m_attackPromptDisplay, m_failHintDisplay}) hint->SetActive(false);
    // Switching the reticule off also drops its event handlers, through its OnDisable.
    m_reticuleDisplay->GetObject().SetActive(false);
}
