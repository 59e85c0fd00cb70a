#pragma once
#include "core/systems/MonoSingleton.h"

namespace engine {
class Animator;
class CanvasGroup;
class SoundClip;
}

// Provides score and multiplier for the labels of the top bar. Highlights a doubled multiplier, and celebrates a new
// best score.
class HudContent_ScoreKanvu : public MonoSingleton<HudContent_ScoreKanvu> {
public:
    void Initialise();
    void ShowScoreUI();
    void HideScoreUI() { m_shown = false; }
    void PauseGameState(bool paused);
    void OnBossBattlePhaseStart(int phase);

protected:
    void OnEnable() override { ShowScoreUI(); }
    void OnDisable() override { HideScoreUI(); }
    void OnUpdate() override;

private:
    void CheckFlagMultiplier() { m_badgeIsDue = m_badgeIsDue || m_specialMultiplier; }
    void Event_MultiplierUpdate(bool special);

    Ref<Animator> m_highScoreAnimation;  // needs the animation trigger "highscore"
    Ref<Animator> m_multiplierAnimation; // needs the animation triggers "start" and "stop"
    Ref<SoundClip> m_highScoreAudioClip;
    Ref<CanvasGroup> m_canvasGroup;

    // Read by the HUD's labels through VriskPropertyBindings
    std::string m_currentScoreText;
    int m_currentMultiplier = 1;

    std::int64_t m_shownScore = 0;
    bool m_shown = false, m_bossIntro = false, m_displayHighScoreIcon = false;
    bool m_specialMultiplier = false, m_badgeIsDue = false;

    DESCRIBE(HudContent_ScoreKanvu, MonoSingleton<HudContent_ScoreKanvu>, m_highScoreAnimation, m_multiplierAnimation,
             m_highScoreAudioClip, m_canvasGroup, m_currentScoreText, m_currentMultiplier)
};
