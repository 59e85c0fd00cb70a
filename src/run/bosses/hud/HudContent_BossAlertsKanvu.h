#pragma once
#include "common/ui/motion/QVSlideAnimator.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "run/bosses/hud/BossTargetReticule.h"

// Shows messages during a boss battle: the boss's name, what to do, and the result. Part of the battle's overlay, where
// bindings display the fields of this class.
class HudContent_BossAlertsKanvu : public Component {
public:
    void SetCanvasGroupAlpha(float alpha) { m_canvasGroup->SetAlpha(alpha); }
    void ToggleCanvasGroupAlpha(bool shown) { SetCanvasGroupAlpha(shown ? 1 : 0); }

protected:
    void OnStart() override;

private:
    void Event_OnBossBattleIntroStart();
    void Event_OnBossBattleIntroEnd();
    void Event_OnBossBattlePhaseStart(int phaseIndex);
    void Event_OnAttackTheBossHintPrompt();
    void Event_OnBossReticuleShow(const BossAttack::BossAttackInfo& attack);
    void Event_OnBossHitScoreAwarded(int score) { m_bossBonusScore += score; }
    void Event_OnAttackTheBossFailPrompt();
    void Event_OnBossBattleOutroStart();
    void Event_OnBossBattleOutroEnd();
    void Event_OnBossBattleEnd();
    void Event_PauseGameState(bool paused) { ToggleCanvasGroupAlpha(m_isTelling && !paused); }

    Ref<CanvasGroup> m_canvasGroup;
    std::vector<Ref<QVSlideAnimator>> m_bossIntroDisplay, m_bossOutroDisplay;
    Ref<Object> m_dodgeDisplay, m_attackPromptDisplay, m_failHintDisplay;
    Ref<BossTargetReticule> m_reticuleDisplay;

    std::string m_bossName, m_attackResult, m_score;
    Ref<Sprite> m_logoToShow;
    bool m_won = false;
    bool m_isTelling = false; // true while boss messages may be shown, from the boss's entrance to the battle's end
    int m_bossBonusScore = 0;

    DESCRIBE(HudContent_BossAlertsKanvu, Component, m_canvasGroup, m_bossIntroDisplay, m_bossOutroDisplay,
             m_dodgeDisplay, m_attackPromptDisplay, m_failHintDisplay, m_reticuleDisplay, m_bossName, m_attackResult,
             m_score, m_logoToShow, m_won, SetCanvasGroupAlpha, ToggleCanvasGroupAlpha)
};
