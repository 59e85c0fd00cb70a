#include "common/AppModes.h"
#include "play/PlayedGameTest.h"
#include "play/RandomPlayer.h"
#include "play/RunnerInPicture.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "shell/stacks/DialogStack.h"

namespace {

constexpr int runsPerSeed = 5;
constexpr int runsByDefault = __has_feature(address_sanitizer) ? 20 : 100;
// Time limits in seconds. The random player needs far less to end a run, or to find the button that leads on.
constexpr double longestRun = 900, longestWait = 90;
// Seconds after a revive in which the runner may be partly outside the picture. The camera comes from its position
// before the death, which can be on another lane.
constexpr double cameraReturn = 0.25;

// Test fixture in which one player plays a few runs, so that each run meets what earlier runs have left behind.
class RandomRunsTest : public PlayedGameTest, public testing::WithParamInterface<int> {
public:
    static int SeedCount() {
        return (NumberFromEnvironment("ZOLT_RUNS", runsByDefault) + runsPerSeed - 1) / runsPerSeed;
    }

protected:
    void PlayRuns() {
        RandomPlayer player(m_hand, GetParam());
        while (m_runs < runsPerSeed || !AppModes::InMenu()) {
            player.Play();
            RunFrames(1);
            ASSERT_FALSE(m_game->HasQuit());
            if (m_events->Has("OnZoltResurrection")) m_revivedAt = Clock::Time();
            ASSERT_TRUE(IsRunnerInPicture() || Clock::Time() < m_revivedAt + cameraReturn);
            NoteProgress();
            ASSERT_LT(Clock::UnscaledTime() - m_movedAt, longestWait) << "nothing has moved since " << m_movedAt;
            ASSERT_LT(Clock::UnscaledTime() - m_startedAt, longestRun) << "the run does not end";
            if (HasFailure()) return;
        }
        const auto runAgain = [this] {
            if (DialogStack::IsDialogShown()) DialogStack::HideDialog(); // a gift
            return m_hand.Tap("PlayButton");
        };
        EXPECT_TRUE(RunUntil(runAgain)) << "the menu has not come back";
    }

    void TearDown() override {
        if (HasFailure()) {
            const std::string path = m_hand.Save(fmt::format("random-{}", GetParam()), GetParam());
            fmt::print("{}Seed {} failed after {:.2f} s with the touches above. This plays it again:\n  {}\n",
                       m_hand.Script(), GetParam(), Clock::UnscaledTime(),
                       RecordingHand::ReplayCommand(GetParam(), path));
        }
        PlayedGameTest::TearDown();
    }

private:
    // Notes when the game last made progress: in a new run, or on new track. Pausing and resuming don't count.
    void NoteProgress() {
        if (m_events->Has("OnNewGameStarted")) {
            ++m_runs;
            m_movedAt = m_startedAt = Clock::UnscaledTime();
        }
        const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
        if (runner && !runner->IsSpringJumping() && !runner->IsDead() &&
            std::exchange(m_distance, runner->DistanceTravelled()) < runner->DistanceTravelled())
            m_movedAt = Clock::UnscaledTime();
        m_events->Clear();
    }

    int m_runs = 0;
    float m_distance = 0;
    double m_movedAt = 0, m_startedAt = 0, m_revivedAt = -cameraReturn;
};

}

TEST_P(RandomRunsTest, EndAndLeadBackToTheMenu) {
    ASSERT_TRUE(Install(GetParam(), DeviceOf(GetParam())));
    PlayRuns();
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomRunsTest, testing::Range(1, RandomRunsTest::SeedCount() + 1),
                         testing::PrintToStringParamName());
