#include "common/AppModes.h"
#include "common/saves/PropertyStore.h"
#include "play/PlayedGameTest.h"
#include "progress/stats/PlayerStats.h"
#include "progress/tutorial/TutorialProgress.h"
#include "progress/wallets/RingStorage.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/tutorial/HudContent_TutorialGestures.h"
#include "shell/stacks/DialogStack.h"

namespace {

constexpr struct Lesson {
    std::string_view prompt, answer;
} lessons[] = {{"TutorialStrafeBegin", "swipe left"}, {"TutorialJumpBegin", "swipe up"},
               {"TutorialRollBegin", "swipe down"},   {"TutorialAttackBegin", "swipe down"},
               {"TutorialSnapfinJump", "swipe up"},   {"TutorialSnapfinTapBegin", "tap 0.5 0.5"}};

class TutorialTest : public PlayedGameTest {
protected:
    [[nodiscard]] bool InstallNew(int seed) {
        std::vector<std::string> arguments = DeviceOf(seed);
        arguments.insert(arguments.end(), {"--size", "360x640", "--set", "skip-tutorial=false"});
        LaunchNew(seed, std::move(arguments));
        return ReachFirstLesson();
    }
    [[nodiscard]] bool ReachFirstLesson() {
        return RunUntil(
            [this] {
                if (DialogStack::IsDialogShown()) Tap("Confirm"); // closes the dialog that welcomes the player back
                else if (AppModes::InMenu() && !m_hand.IsBusy()) m_hand.Tap("PlayButton");
                return AppModes::InGame();
            },
            30);
    }
    [[nodiscard]] bool Reach(std::string_view event) {
        return RunUntil([&] { return m_events->Has(event); }, 30);
    }
    // Waits until the runner stands still for a whole second.
    [[nodiscard]] bool ComeToAStandstill() {
        for (int second = 0; second < 20; ++second) {
            const float before = Zolt::Tracker()->TrackPosition();
            RunSeconds(1);
            if (Zolt::Tracker()->TrackPosition() - before < 0.02f) return true;
        }
        return false;
    }
    // Starts the game again. A killed game makes no last save.
    void StartAgain(bool killed) {
        if (killed) PropertyStore::PermanentDisablePropertyStore();
        Launch({"--data", DataFolder(), "--set", "skip-tutorial=false"});
        m_hand = {};
    }
    void Learn(std::span<const Lesson> which) {
        for (const auto& [prompt, answer] : which) {
            ASSERT_TRUE(Reach(prompt)) << prompt;
            RunFrames(2);
            EXPECT_EQ(std::ranges::count_if(HudContent_TutorialGestures::Instance()->GetObject().Children(),
                                            [](const Ref<Object>& lesson) { return lesson->Active(); }),
                      1)
                << "more than one lesson at " << prompt;
            ASSERT_TRUE(ComeToAStandstill()) << prompt;
            SavePicture(prompt);
            Play(answer);
        }
    }
};

TEST_F(TutorialTest, WaitsAtEveryLessonAndEndsAtHome) {
    ASSERT_TRUE(InstallNew(1));
    ASSERT_NO_FATAL_FAILURE(Learn(lessons));
    ASSERT_TRUE(Reach("TutorialCollectRings"));
    RunSeconds(1);
    SavePicture("TutorialCollectRings");
    ASSERT_TRUE(Reach("TutorialPressToVrisk"));
    RunSeconds(1);
    SavePicture("TutorialPressToVrisk");
    ASSERT_TRUE(Tap("BoostButton") && Reach("OnVriskStarted") && Reach("TutorialBankRings"));
    RunSeconds(1);
    SavePicture("TutorialBankRings");
    ASSERT_TRUE(Reach("TutorialComplete"));
    RunSeconds(1);
    SavePicture("TutorialComplete");
    EXPECT_TRUE(m_events->Has("TutorialAnimal"));
    EXPECT_FALSE(m_events->Has("OnZoltDeath"));

    ASSERT_TRUE(ReachPage(MenuEnums::menu_animal_screen));
    RunSeconds(4);
    SavePicture("TutorialAnimals");
    ASSERT_TRUE(Tap("NextButton") && ReachMenu());
    EXPECT_FALSE(m_events->Has("GameOverFlowBegin"));
    RunSeconds(3);
    SavePicture("TutorialHome");

    ASSERT_TRUE(Boot({"--data", DataFolder(), "--set", "skip-tutorial=false"}));
    EXPECT_FALSE(TutorialProgress::IsTutorialEnabled());
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total), 1);
}

TEST_F(TutorialTest, BeginsAnewAfterAQuitOrAKillInAnyLesson) {
    for (const bool killed : {false, true}) {
        SCOPED_TRACE(killed ? "killed" : "quit");
        ASSERT_TRUE(InstallNew(2));
        for (std::size_t learnt = 0; learnt < std::size(lessons); ++learnt) {
            ASSERT_NO_FATAL_FAILURE(Learn(std::span(lessons).first(learnt)));
            ASSERT_TRUE(Reach(lessons[learnt].prompt) && ComeToAStandstill());
            StartAgain(killed);
            ASSERT_TRUE(ReachFirstLesson());
        }
        ASSERT_NO_FATAL_FAILURE(Learn(lessons));
        EXPECT_TRUE(Reach("TutorialComplete"));
        EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total), 1);
    }
}

// Kills the game while it saves the end of the tutorial. After that, the tutorial must either be offered again or be
// done.
TEST_F(TutorialTest, AKillAtItsEndLeavesItEitherDueOrDone) {
    const struct {
        std::string_view after;
        bool done;
    } kills[] = {{"OnVriskMeterFilled", false},
                 {"TutorialComplete", false},
                 {"OnGameFinished", false},
                 {"TutorialDisabled", true}};
    ASSERT_TRUE(InstallNew(3));
    for (const auto& [after, done] : kills) {
        ASSERT_NO_FATAL_FAILURE(Learn(lessons));
        ASSERT_TRUE(Reach(after));
        if (done) RunFrames(2);
        StartAgain(/*killed=*/true);
        ASSERT_TRUE(ReachFirstLesson()) << after;
        EXPECT_EQ(TutorialProgress::IsTutorialFinished(), done) << after;
    }
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total), 2);
    EXPECT_TRUE(FlyUntilEvent("OnBankingFinished"));
}

TEST_F(TutorialTest, CanBePlayedAgainFromTheOptions) {
    ASSERT_TRUE(Install(1, {"--set", "start-level=20"}) && Tap("OptionsButton") && Tap("TutorialButton") &&
                ReachMenu());
    ASSERT_TRUE(ReachFirstLesson());
    ASSERT_NO_FATAL_FAILURE(Learn(lessons));
    ASSERT_TRUE(Reach("TutorialComplete") && PassTheAnimals(MenuEnums::menu_main_menu_interstitial) && ReachMenu());
    ASSERT_TRUE(ReachFirstLesson() && FlyUntilEvent("OnSpringDescent"));
    EXPECT_GT(RingStorage::RunBankedRings(), 0);
}

TEST_F(TutorialTest, ADiveInTheJumpLessonComesBackToTheGround) {
    ASSERT_TRUE(InstallNew(1));
    ASSERT_NO_FATAL_FAILURE(Learn(std::span(lessons).first(1)));
    ASSERT_TRUE(Reach("TutorialJumpBegin") && ComeToAStandstill());
    const float start = Zolt::Tracker()->TrackPosition();
    Zolt::Tracker()->Jump();
    ASSERT_TRUE(RunUntil([start] { return Zolt::Tracker()->TrackPosition() > start + 4; }, 5));
    Zolt::Tracker()->Dive(); // after a boost, the player can do this here
    RunSeconds(3);
    Play("swipe up");
    EXPECT_TRUE(Reach("TutorialRollBegin"));
}

TEST_F(TutorialTest, RandomTouchesNeitherKillNorStrand) {
    constexpr std::string_view touches[] = {"swipe left", "swipe right", "swipe up",
                                            "swipe down", "tap 0.5 0.5", "key Space"};
    for (int seed = 1; seed <= NumberFromEnvironment("SEEDS", 8); ++seed) {
        ASSERT_TRUE(InstallNew(seed));
        RandomGenerator chance(seed);
        const int framesBetween = 2 + 12 * (seed % 4);
        const bool boostsEarly = seed % 3 == 0; // as for a player with upgrades who repeats the tutorial
        const auto touchUntilOver = [&] {
            if (!m_hand.IsBusy() && chance.Next(framesBetween) == 0) {
                if (chance.Next(10) == 0) m_hand.Tap("BoostButton");
                else if (boostsEarly && chance.Next(20) == 0) EventDispatch::GenerateEvent("InstantVrisk");
                else m_hand.Do(touches[chance.Next(std::size(touches))]);
            }
            return m_events->Has("TutorialComplete") || Zolt::Tracker()->IsDead();
        };
        EXPECT_TRUE(RunUntil(touchUntilOver, 180) && m_events->Has("TutorialComplete"))
            << "seed " << seed << " at " << Zolt::Tracker()->TrackPosition() << ", dead: " << Zolt::Tracker()->IsDead();
    }
}

}
