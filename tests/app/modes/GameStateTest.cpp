#include "app/modes/GameState.h"
#include "common/AppModes.h"
#include "common/saves/PropertyStore.h"
#include "core/systems/ProcessManager.h"
#include "progress/powerups/PowerUpsInventory.h"
#include "progress/stats/PlayerStats.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/revive/Revives.h"
#include "run/score/ScoreTracker.h"
#include "services/adverts/QVAdvertisement.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "support/BootedGameTest.h"
#include "support/Reports.h"
#include "support/TestScreens.h"

using Mode = AppMode;
using Stat = PlayerStats::StatNames;
using testing::ElementsAre;

namespace {

const std::set<std::string> modeEvents{"DisableGameState",
                                       "OnTransitionStarted",
                                       "OnTransitionFinished",
                                       "ResetTrackState",
                                       "ResetGameState",
                                       "OnAllAssetsLoaded",
                                       "OnLoadingScreenTransitionedOut",
                                       "StartGameState",
                                       "OnRacingStateChanged",
                                       "OnNewGameAboutToStart",
                                       "OnNewGameStarted",
                                       "OnGamePause",
                                       "PauseGameState",
                                       "OnGameFinished"};

// Test fixture that begins in the first frame of a run.
class GameStateTest : public BootedGameTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(Boot());
        m_events->Clear();
        AppModes::RequestReset(Mode::Game);
        ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    }
    // Returns the mode events since the last call.
    std::vector<std::string> TakeEvents() {
        const std::vector<std::string> lines = m_events->Lines(modeEvents);
        m_events->Clear();
        return lines;
    }
    bool TimeStandsStill() {
        RunFrames(2);
        const double before = Clock::Time();
        RunFrames(2);
        return Clock::Time() == before;
    }
    static int Tokens() { return PowerUpsInventory::GetPowerUpCount(PowerUpType::Respawn, "Zolt"); }
    // Revives the runner and returns how many revive tokens were taken for it.
    int Revive(bool free) {
        AppModes::RequestGameOver(true);
        RunFrames(2);
        const int before = Tokens();
        if (m_asksForVideo) EventDispatch::GenerateEvent("VideoReviveRequested", false);
        EventDispatch::GenerateEvent("OnContinueGameOk", free);
        RunFrames(2);
        return before - Tokens();
    }

    bool m_asksForVideo = false;
};

}

TEST_F(GameStateTest, AResetAnnouncesItsStepsInOrder) {
    EXPECT_THAT(TakeEvents(), ElementsAre("DisableGameState", "OnTransitionStarted", "ResetTrackState",
                                          "ResetGameState Game", "OnAllAssetsLoaded", "OnLoadingScreenTransitionedOut",
                                          "StartGameState Game", "OnRacingStateChanged true", "OnNewGameAboutToStart",
                                          "OnNewGameStarted", "OnTransitionFinished"));
    EXPECT_EQ(AppModes::RaceID().size(), 36u);

    AppModes::RequestMode(Mode::PauseMenu);
    RunFrames(2);
    TakeEvents();
    AppModes::RequestReset(Mode::Menu, true);
    ASSERT_TRUE(ReachMenu());
    EXPECT_EQ(m_events->Count("AgeConfirmed"), 0);
    EXPECT_THAT(TakeEvents(),
                ElementsAre("OnRacingStateChanged false", "DisableGameState", "OnTransitionStarted", "ResetTrackState",
                            "ResetGameState Menu", "OnAllAssetsLoaded", "OnLoadingScreenTransitionedOut",
                            "StartGameState Menu", "OnTransitionFinished"));
}

TEST_F(GameStateTest, TheBackKeyPausesPastTheStartLineAndTheSameRaceGoesOn) {
    Play("key Escape");
    RunFrames(2);
    EXPECT_TRUE(AppModes::InGame());

    ASSERT_TRUE(
        RunUntil([] { return Zolt::Tracker() && Zolt::Tracker()->PastStartLine() && !GameState::HUDTransitioning(); }));
    const std::string race = AppModes::RaceID();
    TakeEvents();
    Play("key Escape");
    EXPECT_TRUE(TimeStandsStill());
    EXPECT_THAT(TakeEvents(), ElementsAre("OnGamePause", "PauseGameState true", "StartGameState PauseMenu"));

    AppModes::RequestMode(Mode::Game);
    EXPECT_FALSE(TimeStandsStill());
    EXPECT_THAT(TakeEvents(), ElementsAre("StartGameState Game"));
    EXPECT_EQ(AppModes::RaceID(), race);
}

TEST_F(GameStateTest, TimeStandsStillFromTheFirstDialogToTheLast) {
    AddScreen<DialogRoot>("identifier: Note");
    RunFrames(1);
    DialogStack::ShowDialog("Note");
    DialogStack::ShowDialog("Note");
    for (int dialog = 0; dialog < 2; ++dialog) {
        EXPECT_TRUE(TimeStandsStill());
        DialogStack::HideDialog();
    }
    EXPECT_FALSE(TimeStandsStill());

    // If a dialog opens during a pause, the run stands still after the pause until the dialog is closed.
    AppModes::RequestMode(Mode::PauseMenu);
    DialogStack::ShowDialog("Note");
    AppModes::RequestMode(Mode::Game);
    EXPECT_TRUE(TimeStandsStill());
    DialogStack::HideDialog();
    EXPECT_FALSE(TimeStandsStill());
}

TEST_F(GameStateTest, AFullScreenAdvertPausesAndABannerDoesNot) {
    for (const AdFormatType format : {AdFormatType::Banner, AdFormatType::Interstitial}) {
        QVAdvertisement::Instance().GetAdCallback().FireOnShown(AdProviderType::Stub, format);
        RunFrames(1);
        EXPECT_EQ(AppModes::InGame(), format == AdFormatType::Banner);
    }
}

TEST_F(GameStateTest, OnlyPaidRevivesRaiseThePrice) {
    TakeEvents();
    PowerUpsInventory::ModifyPowerUpCount(PowerUpType::Respawn, "Zolt", 50, "Test", {}, false);
    EXPECT_EQ(Revive(false), 1);
    EXPECT_EQ(Revive(true), 0);
    for (const int price : {2, 4, 8, 8}) {
        EXPECT_EQ(Revive(false), price);
        EXPECT_EQ(Revives::OfRun().RevivesRequired(), price);
    }
    EXPECT_TRUE(AppModes::InGame());
    EXPECT_FALSE(m_events->Has("OnNewGameStarted"));
}

TEST_F(GameStateTest, PayingAfterABrokenOffVideoIsNoVideoRevive) {
    PlayerStats::SetStat(Stat::NumberOfRuns_Total, 2);
    m_asksForVideo = true;
    Revive(false);
    Revive(true);
    std::vector<std::string> steps;
    for (const Report& report : Reports("ftue"))
        if (report["ftue_step"].contains("Revive used")) steps.push_back(report["ftue_code"]);
    EXPECT_THAT(steps, ElementsAre("340", "330"));
    EXPECT_EQ(PlayerStats::GetStat(Stat::VideoRevives_Run), 1);
}

TEST_F(GameStateTest, ARunEndsOnceHoweverOftenTheRunnerAsks) {
    const std::string race = AppModes::RaceID();
    TakeEvents();
    EventDispatch::GenerateEvent("OnZoltDeath", "Fall");
    ASSERT_TRUE(RunUntil([] {
        for (int asked = 0; asked < 3 && AppModes::InGame(); ++asked) AppModes::RequestGameOver(false);
        return !AppModes::InGame();
    }));
    EXPECT_THAT(TakeEvents(), ElementsAre("OnRacingStateChanged false", "OnGamePause", "PauseGameState true",
                                          "StartGameState PauseMenu", "OnGameFinished"));
    EXPECT_FALSE(TimeStandsStill());
    EXPECT_FALSE(m_events->Has("OnGameFinished"));

    // Playing again starts a new run, although the mode changes in the same way as after a pause.
    AppModes::GameOverReset(Mode::Game);
    AppModes::RequestMode(Mode::Game);
    EXPECT_TRUE(m_events->Has("OnNewGameStarted"));
    EXPECT_NE(AppModes::RaceID(), race);
}

TEST_F(GameStateTest, DecliningTheReviveEndsTheRunAndLeadsHome) {
    AppModes::RequestGameOver(true);
    RunFrames(2);
    EventDispatch::GenerateEvent("OnContinueGameCancel");
    ASSERT_TRUE(RunUntilEvent("OnGameFinished"));
    RunSeconds(1);
    MenuStack::MoveToPage(MenuEnums::menu_game_over, /*replaceCurrent=*/true);
    ASSERT_TRUE(RunUntilEvent("OnTrackGenerationComplete")); // requested by the results page
    AppModes::GameOverScreenToHome();
    ASSERT_TRUE(ReachMenu());
    EXPECT_TRUE(AppModes::InMenu() && !AppModes::IsRacing());
    EXPECT_EQ(MenuStack::GetMenuStackCount(), 1);
}

TEST_F(GameStateTest, ClosingTheGameKeepsTheScoreOfADeadRunner) {
    for (const bool dies : {false, true}) {
        ASSERT_TRUE(RunUntil([] { return ScoreTracker::CurrentScore() > 100; }, 30));
        if (dies) EventDispatch::GenerateEvent("InstantDeath");
        RunFrames(2);
        ASSERT_TRUE(AppModes::IsRacing());
        const std::int64_t score = ScoreTracker::CurrentScore();
        ASSERT_TRUE(Boot()); // closes the game first
        EXPECT_EQ(ScoreTracker::HighScore(), dies ? score : 0);
        AppModes::RequestReset(Mode::Game);
        ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    }
}

TEST_F(GameStateTest, ASaveCountsTheScoreOfADeadRunnerUntilTheRevive) {
    const auto savedBest = [] {
        PropertyStore::SaveImmediate();
        return PropertyStore::GetActiveProperties().GetLong(ScoreTracker::HighestScoreSavedProperty);
    };
    ASSERT_TRUE(RunUntil([] { return ScoreTracker::CurrentScore() > 100; }, 30));
    EXPECT_EQ(savedBest(), 0);
    EventDispatch::GenerateEvent("InstantDeath");
    RunFrames(2);
    EXPECT_EQ(savedBest(), ScoreTracker::CurrentScore());
    Revive(/*free=*/true);
    EXPECT_EQ(savedBest(), 0);
}
