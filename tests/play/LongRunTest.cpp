#include "common/AppModes.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SpawnPool.h"
#include "play/PlayedGameTest.h"
#include "play/SavedPlayer.h"
#include "play/SpringToBoss.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "services/analytics/library/AnalyticsFiles.h"
#include "shell/stacks/DialogStack.h"
#include "support/AllocationCounter.h"
#include <malloc.h>

namespace {

// Counts what the game holds at one moment.
struct Census {
    static Census Take() {
        Census census{.listeners = EventDispatch::RegistrationCount(), .heapBytes = double(mallinfo2().uordblks)};
        Scene::WalkAll(Include::Inactive, [&](Object&) { return ++census.objects; });
        for (const Ref<Component>& component : Scene::FindAll<Component>(Include::Inactive)) {
            // Skip pools: they have a routine for each sound or effect that plays. Anything that never returns to its
            // pool shows in the number of objects.
            if (component.As<SpawnPool>()) continue;
            for (const RoutineTie* tie = RoutineTie::First(*component); tie; tie = tie->next)
                census.routines += tie != &tie->call->self;
        }
        return census;
    }

    int objects = 0, routines = 0, listeners = 0;
    double heapBytes = 0;
};

// Test fixture with the autopilot in a run during live events. The runner can't die. The player has played for a month.
class LongRunTest : public PlayedGameTest {
protected:
    void SetUp() override {
        std::vector<std::string> options = SavedPlayer(30);
        // A day without a live event that saves the game at each pick-up, because such a save allocates memory.
        options.insert(options.end(), {"--set", "home-events=true", "--set", "now=2027-02-10T09:00Z"});
        ASSERT_TRUE(Boot(options));
        ASSERT_TRUE(RunUntil([this] {
            if (DialogStack::IsDialogShown()) DialogStack::HideDialog(); // closes dialogs of live events
            else m_hand.Tap("PlayButton");
            return AppModes::InGame();
        }));
        Zolt::Tracker()->SetInvulnerable(true);
        Shared<AppModes::State>().startTime -= 3600; // the runner has top speed, at which tracks are longest
        m_events.reset();                            // ends the event log, which would grow during the test
        m_start = Clock::Time();
    }

    double Minutes() const { return (Clock::Time() - m_start) / 60; }
    static bool IsInSpringJump() { return Zolt::Tracker()->IsSpringJumping(); }

    static bool IsOnOrdinaryTrack() { return !IsInSpringJump() && !BossBattleSystem::Instance(); }

    // Fights every boss once. After that, the models and sounds of the bosses stay loaded, so a test must not count
    // them as growth. Minutes() is 0 at the end.
    void MeetEveryBoss() {
        ASSERT_TRUE(RunUntil([] { return Zolt::Tracker()->PastStartLine(); }));
        for (int boss = 0; boss < 3; ++boss) {
            SpringToBoss();
            ASSERT_TRUE(FlyUntil(&IsOnOrdinaryTrack, 120));
        }
        m_start = Clock::Time();
    }

    // Counts objects and memory after this time, during a spring jump, because the track is shortest then.
    Census CensusAfter(double minutes) {
        EXPECT_TRUE(FlyUntil([&] { return Minutes() >= minutes && IsOnOrdinaryTrack(); }, minutes * 120));
        EXPECT_TRUE(FlyUntil(&IsInSpringJump, 60));
        return Census::Take();
    }

private:
    double m_start = 0;
};

}

// Measures only after five minutes, because pools and lists still grow at first. Ignores spring jumps and boss battles,
// in which track is generated, and frames that send analytics events.
TEST_F(LongRunTest, SteadyFramesAllocateNothing) {
    MeetEveryBoss();
    ASSERT_TRUE(FlyUntil([this] { return Minutes() >= 5; }, 600));

    Autopilot pilot(m_hand);
    std::vector<int> allocatingFrames;
    int steadyFrames = 0;
    const auto sentBytes = [] { return Files::Size(Paths::Join(Folders::Data(), AnalyticsFiles::telemetry)).value(); };
    while (Minutes() < 14) {
        pilot.Steer();
        const std::int64_t sentBefore = sentBytes();
        const AllocationCounter allocations;
        RunFrames(1);
        const bool allocates = allocations.Count() > 0;
        if (!IsOnOrdinaryTrack() || sentBytes() != sentBefore) continue;
        ++steadyFrames;
        if (allocates) allocatingFrames.push_back(Clock::Frame());
    }
    EXPECT_GT(steadyFrames, 9'000);
    // Allows for frames in which the memory pool still grows, when the longest set pieces appear for the first time.
    constexpr std::size_t recordFrames = 2;
    EXPECT_LE(allocatingFrames.size(), recordFrames) << testing::PrintToString(allocatingFrames);
}

// The pools grow in the first two minutes, until they have enough for the fullest track. The limits are not exact,
// because tracks differ.
TEST_F(LongRunTest, MinuteTenHoldsAsMuchAsMinuteTwo) {
    MeetEveryBoss();
    const Census early = CensusAfter(2), late = CensusAfter(10);
    EXPECT_LE(late.objects, early.objects * 1.15);
    EXPECT_LE(late.routines, early.routines + 5);
    EXPECT_EQ(late.listeners, early.listeners);
    EXPECT_LE(late.heapBytes, early.heapBytes * 1.05);
}
