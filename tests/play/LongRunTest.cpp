#include "common/AppModes.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SpawnPool.h"
#include "play/PlayedGameTest.h"
#include "play/SavedPlayer.h"
#include "play/SpringToBoss.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "shell/stacks/DialogStack.h"
#include "support/AllocationCounter.h"
#include <malloc.h>

namespace {

// What the game holds at one moment.
struct Census {
    static Census Take() {
        Census census{.listeners = EventDispatch::RegistrationCount(), .heapBytes = double(mallinfo2().uordblks)};
        Scene::WalkAll(Include::Inactive, [&](Object&) { return ++census.objects; });
        for (const Ref<Component>& component : Scene::FindAll<Component>(Include::Inactive)) {
            // A pool has one for each sound or effect of the moment; what it never got back would show as objects.
            if (component.As<SpawnPool>()) continue;
            for (const RoutineTie* tie = RoutineTie::First(*component); tie; tie = tie->next)
                census.routines += tie != &tie->call->self;
        }
        return census;
    }

    int objects = 0, routines = 0, listeners = 0;
    double heapBytes = 0;
};

// The autopilot in a run that no mistake of its ends, for a player who has played for a month, during live events.
class LongRunTest : public PlayedGameTest {
protected:
    void SetUp() override {
        std::vector<std::string> options = SavedPlayer(30);
        options.insert(options.end(), {"--set", "home-events=true", "--set", "now=2027-02-10T09:00Z"});
        ASSERT_TRUE(Boot(options));
        ASSERT_TRUE(RunUntil([this] {
            if (DialogStack::IsDialogShown()) DialogStack::HideDialog(); // of an event
            else m_hand.Tap("PlayButton");
            return AppModes::InGame();
        }));
        Zolt::Tracker()->SetInvulnerable(true);
        Shared<AppModes::State>().startTime -= 3600; // at top speed, whose tracks are the longest
        m_events.reset();                            // it would grow
        m_start = Clock::Time();
    }

    double Minutes() const { return (Clock::Time() - m_start) / 60; }
    static bool IsInSpringJump() { return Zolt::Tracker()->IsSpringJumping(); }

    static bool IsOnOrdinaryTrack() { return !IsInSpringJump() && !BossBattleSystem::Instance(); }

    // Each leaves his models and sounds loaded, which is no growth. The minutes count from here.
    void MeetEveryBoss() {
        ASSERT_TRUE(RunUntil([] { return Zolt::Tracker()->PastStartLine(); }));
        for (int boss = 0; boss < 3; ++boss) {
            SpringToBoss();
            ASSERT_TRUE(FlyUntil(&IsOnOrdinaryTrack, 120));
        }
        m_start = Clock::Time();
    }

    // At a spring, where least of the track is left.
    Census CensusAfter(double minutes) {
        EXPECT_TRUE(FlyUntil([&] { return Minutes() >= minutes && IsOnOrdinaryTrack(); }, minutes * 120));
        EXPECT_TRUE(FlyUntil(&IsInSpringJump, 60));
        return Census::Take();
    }

private:
    double m_start = 0;
};

}

// The first minutes prepare clips, letters and lists as they are first used, and let the pools grow to what the fullest
// track needs. A spring jump lays the next track, and a battle changes its phases. At some festivals, none of them on
// this day, what is picked up also saves: some ten allocations each.
TEST_F(LongRunTest, SteadyFramesAllocateNothing) {
    MeetEveryBoss();
    ASSERT_TRUE(FlyUntil([this] { return Minutes() >= 5; }, 600));

    Autopilot pilot(m_hand);
    std::vector<int> allocatingFrames;
    int steadyFrames = 0;
    while (Minutes() < 14) {
        pilot.Steer();
        const AllocationCounter allocations;
        RunFrames(1);
        if (!IsOnOrdinaryTrack()) continue;
        ++steadyFrames;
        if (allocations.Count() > 0) allocatingFrames.push_back(Clock::Frame());
    }
    EXPECT_GT(steadyFrames, 10'000);
    // The memory pool still grows at the first of the longest set pieces.
    constexpr std::size_t recordFrames = 2;
    EXPECT_LE(allocatingFrames.size(), recordFrames) << testing::PrintToString(allocatingFrames);
}

// The pools grow during the first two minutes, to what the fullest track needs. Tracks differ: hence the tolerances.
TEST_F(LongRunTest, MinuteTenHoldsAsMuchAsMinuteTwo) {
    MeetEveryBoss();
    const Census early = CensusAfter(2), late = CensusAfter(10);
    EXPECT_LE(late.objects, early.objects * 1.15);
    EXPECT_LE(late.routines, early.routines + 5);
    EXPECT_EQ(late.listeners, early.listeners);
    EXPECT_LE(late.heapBytes, early.heapBytes * 1.03);
}
