#pragma once
#include "app/stacks/MenuRoot.h"
#include "engine/sound/SoundClip.h"

// The results of a run, on the closed curtain. While they count up, a fresh track is laid behind it, so that the next
// run starts at once.
// Stand-in: it offers no boosters and no video that doubles the rings.
class GameOverScreen : public MenuRoot {
public:
    bool OnBackButton() override;

    void Trigger_RunComplete();
    void Trigger_RequestStartGame();

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterShow(const std::any& parameters) override;

private:
    Routine CountUp();
    void ShowShare(double share);

    // Authored
    Ref<SoundClip> m_audioCountingScore, m_audioHighScoreAchieved;
    float m_countUpSeconds = 0.8f;

    // Bound
    std::string m_scoreText, m_bestText, m_distanceText, m_ringsText, m_enemiesText;
    bool m_newBestNotifShow = false, m_showBankingTip = false;

    DESCRIBE(GameOverScreen, MenuRoot, m_audioCountingScore, m_audioHighScoreAchieved, m_countUpSeconds, m_scoreText,
             m_bestText, m_distanceText, m_ringsText, m_enemiesText, m_newBestNotifShow, m_showBankingTip,
             Trigger_RunComplete, Trigger_RequestStartGame)
};
