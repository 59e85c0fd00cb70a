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
class PausedBattleTest : public PlayedGameTest {};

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

// Each pause begins in the same frame as a phase, before the camera changes.
TEST_F(PausedBattleTest, ShowsTheRunnerAfterEachPause) {
    ASSERT_TRUE(Install(1) && PressPlay());
    Zolt::Tracker()->SetInvulnerable(true);
    ASSERT_TRUE(RunUntil([] { return Zolt::Tracker()->PastStartLine(); }));
    EventDispatch::OnRaised().Add(Zolt::Tracker()->GetObject(), [](std::string_view name, EventArguments) {
        if (name == "OnBossBattlePhaseStart") AppModes::RequestMode(AppMode::PauseMenu);
    });
    SpringToBoss();
    const auto isOver = [this] {
        if (AppModes::GetMode() == AppMode::PauseMenu) m_hand.Tap("ResumeButton");
        return !IsRunnerInPicture() || m_events->Has("OnBossBattleEnd");
    };
    ASSERT_TRUE(FlyUntil(isOver, 300));
    EXPECT_TRUE(IsRunnerInPicture()) << "at " << Clock::Time() << " s";
}

INSTANTIATE_TEST_SUITE_P(Displays, RunnerInPictureTest,
                         testing::Values(Display{"360x800", 0}, Display{"768x1024", 0}, Display{"1280x720", 0},
                                         Display{"360x800", 20}, Display{"1280x720", 20}),
                         [](const auto& display) {
                             return fmt::format("{}After{}", display.param.size, display.param.minutesBefore);
                         });
