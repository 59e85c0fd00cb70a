/*
 * Checks when routines go on, how they end and what ends along with them. The routines of Teller
 * write words with the frame number into its story, so one text shows both the order and the
 * timing of their steps. A routine runs at once up to its first wait when started, and
 * StartRoutine gives an empty reference if nothing is left to run after that.
 */
#include "support/WorldTest.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Teller : Component {
    void Say(std::string_view word) { story += fmt::format("{}@{} ", word, Clock::Frame()); }

    Routine After(Wait wait) {
        co_await wait;
        Say("on");
    }
    RoutineOf<int> Count(int frames) {
        // Speaks when the coroutine's locals are destroyed, be it after co_return or because the
        // routine was stopped halfway.
        const Finally guard([this] { Say("inner"); });
        for (int i = 0; i < frames; ++i) co_await NextFrame();
        co_return frames;
    }
    Routine Nest(int frames) {
        const Finally guard([this] { Say("outer"); });
        Say(std::to_string(co_await Count(frames)));
    }
    Routine Follow(Ref<Running> other) {
        co_await other;
        Say("followed");
    }
    // Stopping does not cut off the current step: the word after it is still said, and the routine
    // ends at its next wait.
    Routine StopItself() {
        StopRoutines();
        Say("stopping");
        co_await NextFrame();
        Say("never");
    }
    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("tripped");
    }
    Routine AwaitFailure() {
        co_await Fail();
        Say("never");
    }
    Routine Ask() {
        // The condition counts its own calls, so the tests can tell how often it was asked.
        co_await Until([this] { return ++asked == 3; });
        Say("held");
    }
    // Destroys the object whose member function it is, waits, and then still reads farewell from
    // it. It has to be started on another component, since its own would take it along.
    Routine OutliveObject(Ref<Teller> listener) {
        GetObject().Destroy();
        co_await Seconds(0.1);
        listener->story = farewell;
    }

    // Long enough to need memory of its own, which would be freed if the component were destroyed
    // too early.
    std::string story, farewell = "a text too long to lie inside the string itself";
    int asked = 0;
    DESCRIBE(Teller, Component)
};
REGISTER_TYPE(Teller);

class Routines : public WorldTest {
protected:
    Teller& teller = Make<Teller>();
};

TEST_F(Routines, GoOnInTheFrameInWhichTheirWaitIsOver) {
    // A frame lasts 0.02 seconds, so 0.1 seconds take 5 frames, or 10 at half speed. At a scale of
    // 0.25 a frame adds 0.005, and four make up one fixed step of 0.02. Real seconds pass even at
    // a scale of 0.
    const struct {
        Wait wait;
        float scale;
        int frames;
    } cases[] = {
        {NextFrame(), 1, 1},      {NextFrame(), 0, 1},  {Seconds(0), 1, 1},       {Seconds(0.1), 1, 5},
        {Seconds(0.1), 0.5f, 10}, {EndOfFrame(), 0, 1}, {RealSeconds(0.1), 0, 5}, {FixedStep(), 0.25f, 4},
    };
    for (const auto& [wait, scale, frames] : cases) {
        // Starts the frame count at 0 again, from which the expected frame is counted.
        Restart();
        Teller& host = Make<Teller>();
        Clock::SetScale(scale);
        host.StartRoutine(host.After(wait));
        RunFrames(20, 0.02f);
        EXPECT_EQ(host.story, fmt::format("on@{} ", frames));
    }
}

// Asked in frames 0, 1 and 2, the condition holds the third time. It is not asked in the frames
// after that.
TEST_F(Routines, AskAConditionAtOnceAndThenOnceAFrame) {
    teller.StartRoutine(teller.Ask());
    RunFrames(5);
    EXPECT_EQ(teller.story, "held@2 ");
    EXPECT_EQ(teller.asked, 3);
}

// A finished routine hands over in the same frame, both to the one that awaits its result and to a
// follower. With 0 frames it never waits, so it is over before StartRoutine returns.
TEST_F(Routines, HandResultsUpWithoutLosingAFrame) {
    EXPECT_FALSE(teller.StartRoutine(teller.Nest(0)));
    teller.StartRoutine(teller.Follow(teller.StartRoutine(teller.Nest(2))));
    const RunningFor<int> counted = StartForResult(teller, teller.Count(3));
    RunFrames(3);
    EXPECT_EQ(teller.story, "inner@0 0@0 outer@0 inner@2 2@2 outer@2 followed@2 inner@3 ");
    EXPECT_EQ(counted.Result(), 3);
}

// Disabling the component leaves its routines running, while deactivating its object stops them.
// The guards then run from the inside out, and a follower on another component ends without going
// on.
TEST_F(Routines, UndoTheirGuardsAndTakeFollowersAlongWhenStopped) {
    Teller& other = Make<Teller>();
    const Ref<Running> follower = other.StartRoutine(other.Follow(teller.StartRoutine(teller.Nest(9))));
    teller.SetEnabled(false);
    RunFrames(1);
    EXPECT_TRUE(follower);
    teller.GetObject().SetActive(false);
    EXPECT_EQ(teller.story, "inner@1 outer@1 ");
    EXPECT_FALSE(follower);
    EXPECT_EQ(other.story, "");

    const ExpectedErrors errors;
    EXPECT_FALSE(teller.StartRoutine(teller.Nest(1)));
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("inactive")));
}

TEST_F(Routines, FinishTheStepInWhichTheyStopThemselves) {
    EXPECT_FALSE(teller.StartRoutine(teller.StopItself()));
    RunFrames(2);
    EXPECT_EQ(teller.story, "stopping@0 ");
}

// The error ends the awaiting routine too and is logged once. The stack names the routine that
// failed first and then the one awaiting it.
TEST_F(Routines, EndOnAnErrorThatNamesThoseAbove) {
    std::string stack;
    Logger::OnException().Add(teller, [&](const LogLine& line, int) { stack = line.stack; });
    const ExpectedErrors errors;
    const Ref<Running> running = teller.StartRoutine(teller.AwaitFailure());
    RunFrames(2);
    EXPECT_FALSE(running);
    EXPECT_EQ(teller.story, "");
    EXPECT_THAT(errors.Texts(), ElementsAre("tripped"));
    EXPECT_THAT(stack, testing::ContainsRegex("Fail.*\n.*AwaitFailure"));
}

// All 50 waits are passed over within frame 0, and Until goes on without calling its condition, so
// asked stays 0.
TEST_F(Routines, RunToTheirEndWithoutWaitingOrAsking) {
    teller.Nest(50).RunToEnd();
    teller.Ask().RunToEnd();
    EXPECT_EQ(teller.story, "inner@0 50@0 outer@0 held@0 ");
    EXPECT_EQ(teller.asked, 0);
}

TEST_F(Routines, KeepTheMemoryOfAComponentThatHasGone) {
    const Ref<Teller> page = Make<Teller>();
    teller.StartRoutine(page->OutliveObject(teller));
    RunFrames(1);
    EXPECT_FALSE(page);
    RunSeconds(0.2);
    EXPECT_THAT(teller.story, HasSubstr("too long"));
}

// The routine runs on teller but belongs to a Bank, which is no component; being Tracked, it still
// takes its routines along when it goes.
TEST_F(Routines, EndWithThePlainObjectWhoseOperationTheyAre) {
    struct Bank : Tracked {
        Routine Count(std::shared_ptr<int> count) {
            for (;; co_await NextFrame()) ++*count;
        }
    };
    auto bank = std::make_unique<Bank>();
    // Shared with the coroutine, so that the count can be read after the bank is gone.
    const auto count = std::make_shared<int>();
    teller.StartRoutine(bank->Count(count));
    // Calling the operation only creates the routine. Its body has not begun, so the count of 1
    // comes from the first routine alone.
    Routine notYetStarted = bank->Count(count);
    bank.reset();
    EXPECT_FALSE(teller.StartRoutine(std::move(notYetStarted)));
    RunFrames(3);
    EXPECT_EQ(*count, 1);
}

}
