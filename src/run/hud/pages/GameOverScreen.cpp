/*
 * Fills the results page and counts its numbers up from zero to the run's totals. BeforeShow sets
 * the best score and the banking tip and starts CountUp, which draws each step through ShowShare
 * and announces a new high score at the end. AfterShow signals the start of the game over flow and
 * resets the track.
 */
#include "run/hud/pages/GameOverScreen.h"
#include "app/stacks/MenuStack.h"
#include "app/triggers/MenuTriggers.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "meta/stats/PlayerStats.h"
#include "meta/wallets/RingStorage.h"
#include "run/hud/score/ScoreTracker.h"

REGISTER_TYPE(GameOverScreen);

void GameOverScreen::BeforeShow(const std::any&) {
    m_bestText = LanguageUtils::FormatNumber(ScoreTracker::HighScore());
    m_newBestNotifShow = false;
    m_showBankingTip = RingStorage::RunBankedRings() == 0;
    StartWhileShown(CountUp());
}

void GameOverScreen::AfterShow(const std::any&) {
    EventDispatch::GenerateEvent("GameOverFlowBegin");
    MenuTriggers::Instance()->Trigger_TrackReset();
}

Routine GameOverScreen::CountUp() {
    // The loop shows the shares 0, 1/16 and so on up to 15/16, and the full totals follow after
    // it. With 0.8 seconds in all, each step lasts 0.05 seconds.
    constexpr int steps = 16;
    for (int step = 0; step < steps; ++step) {
        ShowShare(double(step) / steps);
        Audio::PlayClip(m_audioCountingScore, false, 1 + float(step) / steps, 1);
        co_await RealSeconds(m_countUpSeconds / steps);
    }
    ShowShare(1);
    if (!ScoreTracker::HighScoreAchieved()) co_return;
    m_newBestNotifShow = true;
    Audio::PlayClip(m_audioHighScoreAchieved, false);
    EventDispatch::GenerateEvent("HighScoreAchieved");
}

void GameOverScreen::ShowShare(double share) {
    const auto counted = [share](auto total) {
        // The cast cuts off fractions: a total of 1000 at a share of 5/16 is 312.5 and shows as
        // 312.
        return LanguageUtils::FormatNumber(std::int64_t(double(total) * share));
    };
    // The totals are read again at each step, so they must keep their values until the count ends.
    m_scoreText = counted(ScoreTracker::CurrentScore());
    m_ringsText = counted(RingStorage::RunBankedRings());
    m_enemiesText = counted(PlayerStats::GetStat(PlayerStats::StatNames::Enemies_Run));
    m_distanceText = StringTable::Format(
        "RESULTS_METRES"_text, counted(PlayerStats::GetDistance(PlayerStats::DistanceNames::DistanceRun_Run)));
}

bool GameOverScreen::OnBackButton() {
    Trigger_RunComplete();
    return BackButtonHandler::BackButtonProcessed;
}

void GameOverScreen::Trigger_RunComplete() { MenuStack::MoveToPage(MenuEnums::menu_main_menu_interstitial, true); }

void GameOverScreen::Trigger_RequestStartGame() {
    MenuTriggers::Instance()->Trigger_GameOverRestartGame();
    EventDispatch::GenerateEvent("GameOverFlowEnd");
}
