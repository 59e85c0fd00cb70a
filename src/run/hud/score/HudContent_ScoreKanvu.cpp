#include "run/hud/score/HudContent_ScoreKanvu.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/animation/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "run/bosses/BossPhases.h"
#include "run/score/ScoreTracker.h"

REGISTER_TYPE(HudContent_ScoreKanvu);

namespace {
constexpr float fadeTime = 0.25f;
}

void HudContent_ScoreKanvu::Initialise() {
    EventDispatch::RegisterInterest("MultiplierUpdate", this, &HudContent_ScoreKanvu::Event_MultiplierUpdate);
    m_shownScore = 0;
    m_currentScoreText = "0";
    m_shown = m_bossIntro = m_displayHighScoreIcon = false;
    Event_MultiplierUpdate(/*special=*/false);
    ShowScoreUI();
}

void HudContent_ScoreKanvu::ShowScoreUI() {
    if (m_shown || m_bossIntro) return;
    m_shown = true;
    CheckFlagMultiplier();
    OnUpdate();
}

void HudContent_ScoreKanvu::OnUpdate() {
    const float alpha = MoveTowards(m_canvasGroup->Alpha(), m_bossIntro ? 0 : 1, Clock::UnscaledFrameTime() / fadeTime);
    if (alpha != m_canvasGroup->Alpha()) m_canvasGroup->SetAlpha(alpha);
    if (!m_shown) return;
    if (m_shownScore != ScoreTracker::CurrentScore()) {
        m_shownScore = ScoreTracker::CurrentScore();
        m_currentScoreText = LanguageUtils::FormatNumber(m_shownScore);
    }
    m_currentMultiplier = ScoreTracker::CurrentMultiplier();
    if (std::exchange(m_badgeIsDue, false)) m_multiplierAnimation->SetTrigger(m_specialMultiplier ? "start" : "stop");

    if (m_displayHighScoreIcon || !ScoreTracker::HighScoreAchieved()) return;
    m_displayHighScoreIcon = true;
    m_highScoreAnimation->SetTrigger("highscore");
    Audio::PlayClip(m_highScoreAudioClip, /*loop=*/false);
}

void HudContent_ScoreKanvu::Event_MultiplierUpdate(bool special) {
    if (special == m_specialMultiplier) return;
    m_specialMultiplier = special;
    m_badgeIsDue = true;
}

void HudContent_ScoreKanvu::PauseGameState(bool paused) {
    if (!paused) CheckFlagMultiplier();
}

void HudContent_ScoreKanvu::OnBossBattlePhaseStart(int phase) {
    if (IsBossPhase(phase, BossPhaseType::Intro, BossPhaseType::Vulnerable)) {
        m_bossIntro = true;
        HideScoreUI();
    } else if (IsBossPhase(phase, BossPhaseType::Attack1, BossPhaseType::Finish)) {
        m_bossIntro = false;
        ShowScoreUI();
    }
}
