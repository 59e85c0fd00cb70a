#include "hud/display/HudContent_ScoreKanvu.h"
#include "hud/score/ScoreTracker.h"
#include "localisation/LanguageUtils.h"
#include "presentation/audio/Audio.h"

REGISTER_TYPE(HudContent_ScoreKanvu);

void HudContent_ScoreKanvu::OnUpdate() {
    m_currentScoreText = LanguageUtils::FormatNumber(ScoreTracker::CurrentScore());
    m_currentMultiplier = ScoreTracker::CurrentMultiplier();
    m_isMultiplied = m_currentMultiplier > 1;

    if (!ScoreTracker::HighScoreAchieved() || std::exchange(m_displayHighScoreIcon, true)) return;
    m_highScoreAnimation->SetTrigger("highscore");
    Audio::PlayClip(m_highScoreAudioClip, false);
}
