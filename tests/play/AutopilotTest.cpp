#include "common/AppModes.h"
#include "play/PlayedGameTest.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

namespace {

class AutopilotTest : public PlayedGameTest {
protected:
    // Returns how many springs, up to `count`, the runner reaches alive.
    int FlyThroughSprings(int count) {
        int springs = 0;
        const auto isOver = [&] {
            springs += m_events->Count("OnSpringStart");
            if (m_events->Has("OnZoltDeath") || springs == count) return true;
            m_events->Clear();
            return false;
        };
        EXPECT_TRUE(FlyUntil(isOver, 60.0 * count));
        return springs;
    }

    // Returns all events with their arguments and times.
    std::vector<std::string> Story() const {
        std::vector<std::string> lines = m_events->Lines();
        for (std::size_t i = 0; i < lines.size(); ++i) lines[i] += fmt::format(" at {}", m_events->Entries()[i].time);
        return lines;
    }
    void ExpectStory(const std::vector<std::string>& expected) const {
        const std::vector<std::string> story = Story();
        const auto [told, meant] = std::ranges::mismatch(story, expected);
        EXPECT_EQ(told == story.end() ? "the end" : *told, meant == expected.end() ? "the end" : *meant);
    }
};

}

TEST_F(AutopilotTest, ReachesTheThirdSpringInMostSeeds) {
    constexpr int seedCount = 20;
    std::string deaths;
    int survived = 0;
    for (int seed = 1; seed <= seedCount; ++seed) {
        ASSERT_TRUE(Install(seed, DeviceOf(seed)) && PressPlay());
        if (FlyThroughSprings(3) == 3) ++survived;
        else deaths += fmt::format("./test --watch {}\n", seed);
    }
    EXPECT_GE(survived, seedCount * 8 / 10) << deaths;
}

TEST_F(AutopilotTest, ReachesItsSpringsHoursLaterToo) {
    ASSERT_TRUE(Install(2, DeviceOf(2)) && PressPlay());
    Zolt::Tracker()->SetInvulnerable(true);
    Shared<AppModes::State>().startTime -= 4 * 3600;
    EXPECT_EQ(FlyThroughSprings(20), 20);
}

// Without the autopilot, a run must end early. Otherwise the first test would prove nothing about the track.
TEST_F(AutopilotTest, IsNeededToReachTheThirdSpring) {
    ASSERT_TRUE(Install(1) && PressPlay());
    ASSERT_TRUE(RunUntilEvent("OnZoltDeath", 120));
    EXPECT_LT(m_events->Count("OnSpringStart"), 3);
}

// `./test --watch` shows the touches that this test saves.
TEST_F(AutopilotTest, PlaysThreeMinutes) {
    const int seed = NumberFromEnvironment("ZOLT_SEED", 1);
    ASSERT_TRUE(Install(seed) && PressPlay());
    EXPECT_FALSE(FlyUntil([] { return false; }, 180));
    m_hand.Save(fmt::format("autopilot-{}", seed), seed);

    for (const char* feat : {"OnEnemyKilled", "OnVriskStarted", "SpringGestureSuccess"})
        EXPECT_TRUE(m_events->Has(feat)) << feat;
}

TEST_F(AutopilotTest, TheSameSeedAndTouchesGiveTheSameEventsDrawnOrNot) {
    constexpr int seed = 5, framesBetweenPictures = 20;
    ASSERT_TRUE(Install(seed) && PressPlay());
    EXPECT_FALSE(FlyUntil([] { return false; }, 60));
    ASSERT_TRUE(m_events->Has("OnSpringEnd"));
    const std::vector<std::string> story = Story();
    const std::string touches = m_hand.Save("repeated", seed);
    const int lastFrame = Clock::Frame();

    ASSERT_TRUE(Install(seed, {"--touches", touches}));
    RunFrames(lastFrame - Clock::Frame());
    ExpectStory(story);

    ASSERT_TRUE(Install(seed, {"--touches", touches, "--size", "180x320"}));
    while (Clock::Frame() < lastFrame) {
        if (Clock::Frame() % framesBetweenPictures == 0) TakePicture();
        else RunFrames(1);
    }
    ExpectStory(story);

    ASSERT_TRUE(Install(seed + 1, {"--touches", touches}));
    RunFrames(lastFrame - Clock::Frame());
    EXPECT_TRUE(Story() != story);
}
