/*
 * Tests helpers that join, limit, launch and schedule coroutines, and a tracker that measures
 * speed. Small routines built from Then, Frames and AwaitOther serve as the work, and counters or
 * lists note when their actions run. Most tests use the shared QVCoroutine instance and advance it
 * with RunFrames or RunSeconds. The scheduler test instead passes in frame numbers and times by
 * hand.
 */
#include "core/routines/CoroutineUtils.h"
#include "core/routines/QVCoroutine.h"
#include "spare/core/routines/CoroutineLoopWrapper.h"
#include "spare/core/routines/CoroutineScheduler.h"
#include "spare/core/routines/RoutineJoins.h"
#include "spare/core/routines/TransformTracker.h"
#include "support/WorldTest.h"

using namespace Quovell;
namespace Game = VessaEngineExtensions;

namespace {

using Action = std::function<void()>;
using RoutinesTest = WorldTest;

// Both parameters are taken by value, so they live in the coroutine's own frame and outlast the
// caller's temporaries.
Routine Then(Routine first, Action action) {
    co_await std::move(first);
    action();
}

Routine Frames(int count, Action action = [] {}) { return CoroutineUtils::WaitNumberOfFramesCoroutine(action, count); }

Routine AwaitOther(Ref<Running> other) { co_await other; }

TEST_F(RoutinesTest, AJoinEndsWhenAllHaveEndedInWhateverWay) {
    QVCoroutine& owner = *QVCoroutine::Instance();
    EXPECT_FALSE(Game::CoroutineUtils::JoinCoroutines(owner));

    const ExpectedErrors errors;
    Ref<Running> endless = owner.StartRoutine(Frames(99));
    // The three members end by an exception after one frame, normally after three, and by waiting
    // on a routine that is stopped. After two frames the second still runs, so the join does too;
    // after four it is over.
    const Ref<Running> join = Game::CoroutineUtils::JoinCoroutines(
        owner, Frames(1, [] { throw std::runtime_error("failed"); }), Frames(3), AwaitOther(endless));
    SafeStopCoroutine(endless);
    RunFrames(2);
    EXPECT_TRUE(join);
    RunFrames(2);
    EXPECT_FALSE(join);
    EXPECT_THAT(errors.Texts(), testing::ElementsAre("failed"));
}

RoutineOf<int> Answer() {
    co_await NextFrame();
    co_return 42;
}

TEST_F(RoutinesTest, RunsARoutineAtOnceForItsResultOrForALimitedTime) {
    QVCoroutine& owner = *QVCoroutine::Instance();
    int steps = 0;
    // No frame is run here, yet both actions have happened when the call returns: the waits are
    // gone through on the spot and nothing is left running.
    EXPECT_FALSE(
        Game::CoroutineUtils::LaunchFunction(owner, Then(Frames(3, [&] { ++steps; }), [&] { ++steps; }), false));
    EXPECT_EQ(steps, 2);

    const Game::Coroutine<int> answer = Game::MonoBehaviourExt::StartCoroutine(owner, Answer());
    EXPECT_EQ(answer.Result(), 0);
    RunFrames(1);
    EXPECT_EQ(answer.Result(), 42);

    int timeOuts = 0;
    // The busy loop passes its limit of 0.5 seconds between the checks at 0.4 and 0.6. The idle
    // one ends without a time-out, so the count is 1, not 2.
    for (const bool busy : {true, false})
        owner.StartRoutine(CoroutineLoopWrapper::Run({[busy] { return busy; }, 0.5f, {}, [&] { ++timeOuts; }}));
    RunSeconds(0.4);
    EXPECT_EQ(timeOuts, 0);
    RunSeconds(0.2);
    EXPECT_EQ(timeOuts, 1);
}

TEST_F(RoutinesTest, ATrackerMeasuresUnitsASecond) {
    Object& ball = Object::Make("Ball");
    const Game::TransformTracker tracker(ball, *QVCoroutine::Instance(), 1);
    ball.SetPosition({1, 0, 0});
    RunFrames(1, 0.021f);
    // One unit at 50 a second means it was counted over 0.02 seconds, not over the whole frame of
    // 0.021.
    EXPECT_FLOAT_EQ(tracker.AccurateVelocity().x, 50);
    EXPECT_FLOAT_EQ(tracker.SmoothedVelocity().x, 25);
}

Routine Errand(Ref<CoroutineScheduler> scheduler, Action note) {
    note();
    co_await scheduler->Frames(3);
    note();
    co_await Seconds(0.5);
    note();
    co_await scheduler->After(scheduler->StartCoroutine(Frames(1)));
    note();
    co_await EndOfFrame();
}

TEST_F(RoutinesTest, ASchedulerGoesByTheFramesAndTimesOfItsOwner) {
    CoroutineScheduler scheduler;
    int frame = 0;
    std::vector<int> noted;
    const auto node = scheduler.StartCoroutine(Errand(scheduler, [&] { noted.push_back(frame); }));
    const auto pass = [&] { scheduler.UpdateAllCoroutines(frame, float(frame) / 4); };
    // Time is the frame divided by 4. The second note comes at frame 3, time 0.75; half a second
    // more gives 1.25, which is frame 5.
    for (; frame < 7; ++frame) pass();
    // In frame 7 the errand makes its last note and then awaits EndOfFrame, which this scheduler
    // refuses by throwing.
    EXPECT_THROW(pass(), std::invalid_argument);
    EXPECT_THAT(noted, testing::ElementsAre(0, 3, 5, 7));

    pass();
    EXPECT_TRUE(node->Finished());
    EXPECT_FALSE(scheduler.HasCoroutines());

    const auto dropped = scheduler.StartCoroutine(Frames(0));
    scheduler.StopAllCoroutines();
    pass();
    // A stopped routine is dropped without counting as finished.
    EXPECT_FALSE(dropped->Finished());
}

}
