#include "app/modes/GameState.h"
#include "app/stacks/MenuStack.h"
#include "app/triggers/MenuTriggers.h"
#include "meta/stats/PlayerStats.h"
#include "meta/tutorial/HudContent_TutorialGestures.h"
#include "meta/wallets/RingStorage.h"
#include "play/PlayedGameTest.h"
#include "run/hud/score/ScoreTracker.h"

using testing::ElementsAre;

namespace {

class RunScreensTest : public PlayedGameTest {
protected:
    [[nodiscard]] bool ReachPage(MenuEnums page, double seconds = 10) {
        return RunUntil([page] { return MenuStack::GetCurrentPageEnum() == page; }, seconds);
    }
    [[nodiscard]] bool Tap(std::string_view button) {
        RunSeconds(0.4); // its page pops in
        return m_hand.Tap(button);
    }
    [[nodiscard]] bool FlyUntilEvent(std::string_view name) {
        const int before = m_events->Count(name);
        return FlyUntil([&] { return m_events->Count(name) > before; }, 90);
    }
    // Left alone, he soon runs into something.
    [[nodiscard]] bool Die() { return ReachPage(MenuEnums::menu_revive_continue, 120); }
    [[nodiscard]] bool DeclineToResults() { return Tap("DeclineButton") && ReachPage(MenuEnums::menu_game_over); }
};

}

TEST_F(RunScreensTest, CarryARunFromItsStartToTheNextAndHome) {
    ASSERT_TRUE(Install(1) && PressPlay() && RunUntilEvent("OnNewGameHudShown"));
    const std::string race = GameState::RaceID();
    const int wallet = RingStorage::TotalBankedRings(), starRings = RingStorage::TotalStarRings();

    // A pause holds the run, until three seconds after the resume.
    m_events->Clear();
    ASSERT_TRUE(Tap("PauseButton") && ReachPage(MenuEnums::menu_pause));
    const double pausedAt = Clock::Time();
    ASSERT_TRUE(Tap("ResumeButton") && ReachPage(MenuEnums::menu_count_down));
    Play("key Escape");
    ASSERT_TRUE(ReachPage(MenuEnums::menu_pause));
    Play("key Escape");
    ASSERT_TRUE(ReachPage(MenuEnums::menu_count_down));
    const double countFrom = Clock::UnscaledTime();
    ASSERT_TRUE(RunUntilEvent("OnGameResume"));
    EXPECT_NEAR(Clock::UnscaledTime() - countFrom, 3, 0.1);
    EXPECT_NEAR(Clock::Time(), pausedAt, 0.04);
    RunSeconds(0.2);
    EXPECT_FALSE(m_events->Has("EnterMotionRollState")) << "a tap on a button has reached the runner";

    // A spring banks the rings, and a dance without a fault earns new ones.
    ASSERT_TRUE(FlyUntilEvent("OnSpringDescent"));
    EXPECT_GT(RingStorage::RunBankedRings(), 0);
    EXPECT_GE(RingStorage::HeldRings(), 10);
    EXPECT_THAT(m_events->Lines({"OnBankingStarted", "OnBankingFinished", "DancingRewardFlowFinished"}),
                ElementsAre("OnBankingStarted", "OnBankingFinished", "DancingRewardFlowFinished"));

    // A revive costs a star ring, and the same race goes on.
    ASSERT_TRUE(Die());
    EXPECT_EQ(Clock::Scale(), 1);
    ASSERT_TRUE(Tap("ReviveButton") && RunUntilEvent("OnZoltResurrection"));
    EXPECT_EQ(RingStorage::TotalStarRings(), starRings - 1);
    EXPECT_EQ(GameState::RaceID(), race);
    EXPECT_FALSE(m_events->Has("OnNewGameStarted"));

    // The end is announced and paid once.
    ASSERT_TRUE(Die());
    const double declinedAt = Clock::UnscaledTime();
    ASSERT_TRUE(DeclineToResults());
    EXPECT_THAT(m_events->Lines({"OnRacingStateChanged", "OnGameFinished"}),
                ElementsAre("OnRacingStateChanged false", "OnGameFinished"));
    EXPECT_EQ(RingStorage::TotalBankedRings(), wallet + RingStorage::RunBankedRings());
    const std::int64_t score = ScoreTracker::CurrentScore();
    EXPECT_GE(score, PlayerStats::GetDistance(PlayerStats::DistanceNames::DistanceRun_Run));
    EXPECT_EQ(ScoreTracker::HighScore(), score);

    // The next run is two taps away, and the back key does not get in between.
    ASSERT_TRUE(Tap("AgainButton") && RunUntilEvent("GameOverFlowEnd"));
    Play("key Escape");
    ASSERT_TRUE(RunUntil([] { return GameState::InGame() && !MenuTriggers::Instance()->PreparingGame(); }));
    EXPECT_LT(Clock::UnscaledTime() - declinedAt, 3);
    EXPECT_NE(GameState::RaceID(), race);
    EXPECT_EQ(ScoreTracker::CurrentScore(), 0);

    // An offer that nobody takes runs out.
    ASSERT_TRUE(RunUntilEvent("OnNewGameHudShown") && Die() && ReachPage(MenuEnums::menu_game_over));
    ASSERT_TRUE(Tap("HomeButton") && ReachMenu());

    const std::int64_t best = ScoreTracker::HighScore();
    EXPECT_GE(best, score);
    ASSERT_TRUE(ComeBack());
    EXPECT_EQ(ScoreTracker::HighScore(), best);
}

TEST_F(RunScreensTest, ARunGivenUpWhileItBanksLeavesNothingBehind) {
    ASSERT_TRUE(Install(1) && PressPlay() && FlyUntilEvent("OnBankingStarted"));
    const int paid = RingStorage::TotalBankedRings() + RingStorage::RunBankedRings();
    RunSeconds(0.4);
    ASSERT_TRUE(Tap("PauseButton") && Tap("QuitButton") && ReachMenu());
    EXPECT_EQ(RingStorage::TotalBankedRings(), paid);
    EXPECT_FALSE(m_events->Has("OnBankingFinished"));

    ASSERT_TRUE(PressPlay() && FlyUntilEvent("OnBankingFinished"));
}

TEST_F(RunScreensTest, OnlyANewPlayerIsShownTheGestures) {
    const auto hintsOfARun = [this] {
        std::set<std::string> shown;
        const Object& hints = Scene::FindFirst<HudContent_TutorialGestures>()->GetObject();
        const auto seenAll = [&] {
            for (const Ref<Object> hint : hints.Children())
                if (hint->Active()) shown.insert(hint->Name());
            return shown.size() == hints.Children().size();
        };
        std::ignore = FlyUntil(seenAll, 120);
        return shown;
    };
    ASSERT_TRUE(Install(1) && PressPlay());
    EXPECT_THAT(hintsOfARun(), ElementsAre("Attack", "Jump", "Roll", "Steer"));

    ASSERT_TRUE(Install(1));
    PlayerStats::SetStat(PlayerStats::StatNames::NumberOfRuns_Total, 3);
    ASSERT_TRUE(PressPlay());
    EXPECT_THAT(hintsOfARun(), testing::IsEmpty());
}
