#include "app/modes/GameState.h"
#include "app/stacks/DialogStack.h"
#include "meta/stats/PlayerStats.h"
#include "meta/tutorial/TutorialSystem.h"
#include "play/PlayedGameTest.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

namespace {

constexpr struct Lesson {
    std::string_view prompt, answer;
} lessons[] = {{"TutorialStrafeBegin", "swipe left"}, {"TutorialJumpBegin", "swipe up"},
               {"TutorialRollBegin", "swipe down"},   {"TutorialAttackBegin", "swipe down"},
               {"TutorialSnapfinJump", "swipe up"},   {"TutorialSnapfinTapBegin", "tap 0.5 0.5"}};

class TutorialTest : public PlayedGameTest {
protected:
    [[nodiscard]] bool InstallNew(int seed) {
        LaunchNew(seed, {"--size", "360x640", "--set", "skip-tutorial=false"});
        return ReachFirstLesson();
    }
    [[nodiscard]] bool ReachFirstLesson() {
        return RunUntil(
            [this] {
                if (DialogStack::IsDialogShown()) Tap("Confirm"); // he is welcomed back
                else if (GameState::InMenu() && !m_hand.IsBusy()) m_hand.Tap("PlayButton");
                return GameState::InGame();
            },
            30);
    }
    [[nodiscard]] bool Reach(std::string_view event) {
        return RunUntil([&] { return m_events->Has(event); }, 30);
    }
    // For a whole second.
    [[nodiscard]] bool ComeToAStandstill() {
        for (int second = 0; second < 20; ++second) {
            const float before = Zolt::Tracker()->TrackPosition();
            RunSeconds(1);
            if (Zolt::Tracker()->TrackPosition() - before < 0.02f) return true;
        }
        return false;
    }
    void Learn(std::span<const Lesson> which) {
        for (const auto& [prompt, answer] : which) {
            ASSERT_TRUE(Reach(prompt) && ComeToAStandstill()) << prompt;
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
    ASSERT_TRUE(Tap("BoostButton") && Reach("OnVriskStarted") && Reach("TutorialBankRings") &&
                Reach("TutorialComplete"));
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
    EXPECT_FALSE(TutorialSystem::IsTutorialEnabled());
    EXPECT_EQ(PlayerStats::GetStat(PlayerStats::StatNames::NumberOfRuns_Total), 1);
}

TEST_F(TutorialTest, BeginsAnewAfterAQuitInAnyLesson) {
    ASSERT_TRUE(InstallNew(2));
    for (std::size_t learnt = 0; learnt < std::size(lessons); ++learnt) {
        ASSERT_NO_FATAL_FAILURE(Learn(std::span(lessons).first(learnt)));
        ASSERT_TRUE(Reach(lessons[learnt].prompt) && ComeToAStandstill());
        Launch({"--data", DataFolder(), "--set", "skip-tutorial=false"});
        m_hand = {};
        ASSERT_TRUE(ReachFirstLesson());
    }
    ASSERT_NO_FATAL_FAILURE(Learn(lessons));
    EXPECT_TRUE(Reach("TutorialComplete"));
}

TEST_F(TutorialTest, RandomTouchesNeitherKillNorStrand) {
    constexpr std::string_view touches[] = {"swipe left", "swipe right", "swipe up",
                                            "swipe down", "tap 0.5 0.5", "key Space"};
    for (int seed = 1; seed <= NumberFromEnvironment("SEEDS", 8); ++seed) {
        ASSERT_TRUE(InstallNew(seed));
        RandomGenerator chance(seed);
        const int framesBetween = 2 + 12 * (seed % 4);
        const auto touchUntilOver = [&] {
            if (!m_hand.IsBusy() && chance.Next(framesBetween) == 0) {
                if (chance.Next(10) == 0) m_hand.Tap("BoostButton");
                else m_hand.Do(touches[chance.Next(std::size(touches))]);
            }
            return m_events->Has("TutorialComplete") || Zolt::Tracker()->IsDead();
        };
        EXPECT_TRUE(RunUntil(touchUntilOver, 180) && m_events->Has("TutorialComplete"))
            << "seed " << seed << " at " << Zolt::Tracker()->TrackPosition() << ", dead: " << Zolt::Tracker()->IsDead();
    }
}

}
