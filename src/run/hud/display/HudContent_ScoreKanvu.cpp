#include "run/hud/display/HudContent_ScoreKanvu.h"
#include "common/audio/Audio.h"
#include "common/localisation/LanguageUtils.h"
#include "run/hud/score/ScoreTracker.h"

REGISTER_TYPE(HudContent_ScoreKanvu);

void HudContent_ScoreKanvu::OnUpdate() {
    m_currentScoreText = LanguageUtils::FormatNumber(ScoreTracker::CurrentScore());
    m_currentMultiplier = ScoreTracker::CurrentMultiplier();
    m_isMultiplied = m_currentMultiplier > 1;

    if (!ScoreTracker::HighScoreAchieved() || std::exchange(m_displayHighScoreIcon, true)) return;
    m_highScoreAnimation->SetTrigger("highscore");
    Audio::PlayClip(m_highScoreAudioClip, false);
}
