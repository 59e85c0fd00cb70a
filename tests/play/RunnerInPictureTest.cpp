#include "play/RunnerInPicture.h"
#include "common/AppModes.h"
#include "play/PlayedGameTest.h"
#include "play/SpringToBoss.h"
#include "run/bosses/BossBattleSystem.h"

namespace {

struct Display {
    const char* size;
    // The run has lasted this long already. Later, the runner is faster, and the phases of a boss are shorter.
    double minutesBefore;
};

class RunnerInPictureTest : public PlayedGameTest, public testing::WithParamInterface<Display> {};

}

TEST_P(RunnerInPictureTest, HoldsWheneverHeCanBeSteered) {
    ASSERT_TRUE(Install(1, {"--size", GetParam().size}) && PressPlay());
    Zolt::Tracker()->SetInvulnerable(true);
    Shared<AppModes::State>().startTime -= GetParam().minutesBefore * 60;
    ASSERT_TRUE(RunUntil([] { return Zolt::Tracker()->PastStartLine(); }));

    for (int boss = 0; boss < 3; ++boss) {
        SpringToBoss();
        const double launched = Clock::Time();
        const auto isOver = [&] {
            return Clock::Time() > launched + 100 && !BossBattleSystem::Instance() &&
                   !Zolt::Tracker()->IsSpringJumping();
        };
        ASSERT_TRUE(FlyUntil([&] { return !IsRunnerInPicture() || isOver(); }, 300));
        ASSERT_TRUE(IsRunnerInPicture()) << "at " << Clock::Time() << " s";
    }
}

INSTANTIATE_TEST_SUITE_P(Displays, RunnerInPictureTest,
                         testing::Values(Display{"360x800", 0}, Display{"768x1024", 0}, Display{"1280x720", 0},
                                         Display{"360x800", 20}, Display{"1280x720", 20}),
                         [](const auto& display) {
                             return fmt::format("{}After{}", display.param.size, display.param.minutesBefore);
                         });
