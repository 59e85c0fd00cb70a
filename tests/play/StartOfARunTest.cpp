#include "common/AppModes.h"
#include "menus/triggers/MenuTriggers.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/levels/XpSystem.h"
#include "progress/store/StoreContent.h"
#include "run/content/EnemyContentManager.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/track/generation/TrackGenerator.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/OverlaySystem.h"
#include "shell/stacks/ScreenBlockController.h"
#include "support/BootedGameTest.h"
#include "support/ExpectedErrors.h"
#include <gmock/gmock.h>

namespace {

bool IsPreparing() { return AppModes::PreparingGame(); }
bool IsBlocked() { return ScreenBlockController::Instance()->IsBlocked(); }

class StartOfARunTest : public BootedGameTest {
protected:
    void SetUp() override { ASSERT_TRUE(Boot({"--set", "start-level=3"})); } // at this level, a second zone is open

    [[nodiscard]] bool RunUntilPrepared() {
        return RunUntil([] { return !IsPreparing(); });
    }
    [[nodiscard]] bool ReachResults() {
        if (!RunUntil([] { return MenuStack::GetCurrentPageEnum() == MenuEnums::menu_animal_screen; })) return false;
        RunFrames(2);
        MenuStack::MoveToPage(MenuEnums::menu_game_over, /*replaceCurrent=*/true);
        return RunUntil([] { return MenuStack::GetCurrentPageEnum() == MenuEnums::menu_game_over; });
    }
    void ExpectARunner() {
        ASSERT_TRUE(RunUntilPrepared());
        RunSeconds(2);
        EXPECT_TRUE(AppModes::InGame());
        EXPECT_FALSE(ZoneTransitionOverlay::IsActive());
        EXPECT_FALSE(IsBlocked());
        EXPECT_GT(Zolt::Tracker()->DistanceTravelled(), 10);
    }
};

TEST_F(StartOfARunTest, QuickTapsAndTheBackKeyStartOneRun) {
    Play("tap PlayButton");
    RunFrames(2);
    MenuTriggers::Instance()->StartGame();
    Play("key Escape");
    ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
    EXPECT_TRUE(ZoneTransitionOverlay::IsActive() && !ZoneTransitionOverlay::IsTransitioning());

    ASSERT_TRUE(RunUntil([] { return bool(Zolt::Tracker()->CurrentSpline()); }));
    const double onTrack = Clock::Time();
    ASSERT_TRUE(RunUntil(&ZoneTransitionOverlay::IsOpening));
    EXPECT_NEAR(Clock::Time() - onTrack, MenuTriggers::TransitionOutDelay, 0.06);
    EXPECT_TRUE(IsBlocked());

    ExpectARunner();
    EXPECT_EQ(m_events->Count("OnNewGameStarted"), 1);
    EXPECT_EQ(m_events->Count("OnDialogShown"), 0);
}

TEST_F(StartOfARunTest, TheRunnerObeysTwoSecondsAfterHeIsSeen) {
    const auto preRunIsOpen = [] { return OverlaySystem::Instance().IsOpen("s_overlay_pre_run"); };
    Play("tap PlayButton");
    ASSERT_TRUE(RunUntil(&ZoneTransitionOverlay::IsOpening));
    const double seen = Clock::Time();
    ASSERT_TRUE(RunUntil(preRunIsOpen, 1.5));
    ASSERT_TRUE(RunUntilEvent("OnNewGameHudShown"));
    EXPECT_NEAR(Clock::Time() - seen, 2, 0.2);
    EXPECT_FALSE(preRunIsOpen());
    Play("swipe left");
    EXPECT_TRUE(RunUntil([] { return Zolt::Tracker()->GetLane() == Track::Lane::Left; }, 0.2));
}

TEST_F(StartOfARunTest, TheRunBeginsInTheChosenZoneEvenBeforeItsTrackIsLaid) {
    RunSeconds(1);
    XpSystem::AwardXp(XpSystem::GetAbsoluteThresholdForLevel(3), "Debug", false, true);
    ZoneCarouselOverlay::SetSelectedZone(TrackZone::Temple);
    Play("tap PlayButton");
    ASSERT_TRUE(RunUntil(&IsPreparing));
    ExpectARunner();
    EXPECT_EQ(TrackGenerator::Instance()->CurrentZoneID(), TrackZone::Temple);
}

TEST_F(StartOfARunTest, ContentThatFailsToLoadLeavesAUsableMenu) {
    std::optional<ExpectedErrors> unknownBundle(std::in_place);
    Launch();
    ASSERT_TRUE(RunUntil(&EnemyContentManager::NotNull));
    EnemyContentManager& enemies = *EnemyContentManager::Instance();
    const BoundMember field = enemies.GetType().FindMember("contentList", &enemies);
    std::string& bundle = static_cast<std::vector<EnemyItem>*>(field.Field())->front().m_bundleName;
    const std::string goodBundle = std::exchange(bundle, "no_such_enemy");
    ASSERT_TRUE(ReachMenu());

    Play("tap PlayButton");
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown));
    EXPECT_EQ(DialogStack::GetDialogShown(), "General Info Dialog");
    Play("0.5 tap Confirm");
    RunSeconds(1);
    EXPECT_EQ(m_events->Count("OnDialogShown"), 1);
    EXPECT_FALSE(ZoneTransitionOverlay::IsActive());
    EXPECT_TRUE(AppModes::InMenu());

    unknownBundle.reset();
    bundle = goodBundle;
    Play("tap PlayButton");
    RunFrames(2);
    ExpectARunner();
}

// The game must not pause while the curtain is closed: the curtain would hide the pause page and never open, because it
// waits in game time.
TEST_F(StartOfARunTest, LosingTheFocusBehindTheCurtainPausesNothing) {
    // For how many frames the run lasts before the game loses the focus. 0 is tested twice, because the first run
    // starts from the menu, and the others from the results.
    for (const int frames : {0, 0, 10}) {
        MenuTriggers::Instance()->StartGame();
        ASSERT_TRUE(RunUntilEvent("OnNewGameStarted"));
        RunFrames(frames);
        World::SetFocus(false);
        RunFrames(2);
        World::SetFocus(true);
        ExpectARunner();
        AppModes::RequestGameOver(false);
        ASSERT_TRUE(ReachResults());
    }
}

TEST_F(StartOfARunTest, NoRunStartsWhileTheCurtainClosesForAnotherPage) {
    ZoneTransitionOverlay::TransitionIn();
    RunFrames(2);
    MenuTriggers::Instance()->StartGame();
    EXPECT_FALSE(IsPreparing());
}

TEST_F(StartOfARunTest, NoRunStartsDuringAPurchase) {
    const StoreEntry entry;
    EventDispatch::GenerateEvent("OnStorePurchaseStarted", entry);
    MenuTriggers::Instance()->StartGame();
    EXPECT_FALSE(IsPreparing());
    EventDispatch::GenerateEvent("OnStorePurchaseCompleted", entry, StorePurchases::Result::Fail);
    MenuTriggers::Instance()->StartGame();
    ExpectARunner();
}

TEST_F(StartOfARunTest, AgainAndAtOnceTheBackKeyGiveANewRun) {
    MenuTriggers::Instance()->StartGame();
    ExpectARunner();
    const std::string firstRace = AppModes::RaceID();

    AppModes::RequestGameOver(false);
    ASSERT_TRUE(ReachResults());
    ASSERT_TRUE(RunUntil([] { return MenuTriggers::Instance()->TrackResetInProgress(); }));
    MenuTriggers::Instance()->Trigger_GameOverRestartGame();
    Play("key Escape");
    World::SetFocus(false);
    World::SetFocus(true);
    EXPECT_TRUE(IsBlocked()); // otherwise, the button to the main menu would still work

    ExpectARunner();
    EXPECT_THAT(AppModes::RaceID(), testing::Not(testing::AnyOf(firstRace, "")));
    EXPECT_EQ(m_events->Count("MainMenuActive"), 1);
}

TEST_F(StartOfARunTest, TheMenusBackgroundIsGoneInARunAndBackAfterIt) {
    const auto shown = [this] {
        return m_events->Lines({"MainMenuBackgroundVisibilityChanged"}).back().ends_with("true");
    };
    EXPECT_TRUE(shown());
    MenuTriggers::Instance()->Trigger_RestartGame();
    ASSERT_TRUE(RunUntilEvent("OnTransitionFinished"));
    EXPECT_FALSE(shown());
    MenuTriggers::Instance()->Trigger_QuitMidGame();
    ASSERT_TRUE(ReachMenu());
    EXPECT_TRUE(shown());
}

TEST_F(StartOfARunTest, TheCurtainTurnsRoundAndRunsItsActionOnceClosed) {
    ZoneTransitionOverlay::TransitionIn();
    RunSeconds(1);
    ZoneTransitionOverlay::TransitionOut();
    RunSeconds(0.1);
    int calls = 0;
    ZoneTransitionOverlay::TransitionIn([&] { ++calls; });
    EXPECT_EQ(calls, 0);
    RunSeconds(0.2); // enough time, because the curtain had only just begun to open
    EXPECT_EQ(calls, 1);
    RunSeconds(1);
    EXPECT_TRUE(ZoneTransitionOverlay::IsActive());
}

}
