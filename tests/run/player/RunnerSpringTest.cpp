/*
 * Plays spring jumps from the launch over the dance to the landing on the next track, and also the
 * cases in which a spring is reached during a jump, a dive or a death. Swipes are real key
 * presses, while rewards are events that the tests raise in place of the HUD. The recorded events
 * show the order in which a jump goes through its parts. A dance can only be asked for its
 * gestures after RiseToDance().
 */
#include "common/AppModes.h"
#include "engine/graphics/Camera.h"
#include "run/player/RunnerTest.h"
#include "run/player/ZoltHandling.h"
#include "run/player/states/endings/MotionFallState.h"
#include "run/player/states/springs/MotionSpringGesturesState.h"
#include "run/player/states/springs/SpringLaunch.h"

namespace {

using testing::ElementsAre;

// Test fixture that raises the events for which a spring jump waits. Normally, the HUD raises them. Here, the HUD's
// events come too late to have an effect.
class RunnerSpringTest : public RunnerTest {
protected:
    // Looks up the state on each call, because the runner can change it with any frame.
    static Ref<MotionSpringGesturesState> Dance() { return Runner().CurrentState().As<MotionSpringGesturesState>(); }

    void Swipe(CartesianDir direction) {
        // Indexed by the value of the direction, so the order must be that of CartesianDir.
        constexpr KeyName keys[] = {KeyName::Up, KeyName::Right, KeyName::Down, KeyName::Left};
        Press(keys[int(direction)]);
    }
    void ExpectLanding() {
        ASSERT_TRUE(RunUntilEvent("OnSpringEnd"));
        RunFrames(2);
        // The jump must not change his pace: he runs as fast as the handling demands for this time
        // in the game.
        EXPECT_NEAR(Runner().Speed(), Zolt::Handling()->CalculateVelocityAt(AppModes::TimeInGame()), 0.5);
        EXPECT_NEAR(Length(PlaceAcrossTrack()), 0, 0.1);
        EXPECT_FALSE(Runner().TrackerOverGap());
        // Only the normal running state is left, with nothing of the jump still stacked on it.
        EXPECT_EQ(Runner().InternalMotionState().Depth(), 1);
    }
};

TEST_F(RunnerSpringTest, AWonDanceLeadsOntoANewTrack) {
    GetGoing();
    RiseToDance();
    std::vector<CartesianDir> asked;
    for (int step = 0; step < 3; ++step) {
        ASSERT_TRUE(RunUntil([] { return Dance()->IsInGestureWindow(); }));
        // Records the direction and swipes it in one go, since emplace_back() returns the new
        // element.
        Swipe(asked.emplace_back(Dance()->CurrentWindowGesture()));
        Swipe(CartesianDir::Left); // ignored, because the first swipe has already decided this step of the dance
        EventDispatch::GenerateEvent("SpringRewardCompleted", 0.2f);
    }
    // The order is random, but Left is never asked for, which makes it a sure wrong swipe
    // elsewhere.
    EXPECT_THAT(asked, testing::UnorderedElementsAre(CartesianDir::Up, CartesianDir::Right, CartesianDir::Down));
    ASSERT_TRUE(RunUntilEvent("SpringGestureSuccess", 2));
    EventDispatch::GenerateEvent("DancingRewardFlowFinished");
    ExpectLanding();

    using testing::StartsWith;
    // SpringGestureFailure is among the requested events but not among the expected ones, so this
    // also proves that no step failed.
    EXPECT_THAT(m_events->Lines({"OnSpringStart", "RequestNewTrackMidGame", "OnTrackGenerationComplete",
                                 "MotionSpringStateEntered", "SpringGestureFailure", "OnSpringDescent", "OnSpringEnd"}),
                ElementsAre(StartsWith("OnSpringStart"), StartsWith("RequestNewTrackMidGame"),
                            "OnTrackGenerationComplete", "MotionSpringStateEntered", StartsWith("OnSpringDescent"),
                            "OnSpringEnd"));
}

TEST_F(RunnerSpringTest, TheNextTrackIsHiddenUntilHeIsAtItsStart) {
    const auto showsTrack = [] { return Camera::Main()->CullingMask().Has(LayerNamed("Trackpieces")); };
    GetGoing();
    EXPECT_TRUE(showsTrack());
    RunToSpring();
    // The old track disappears with the request for the new one, and the layer stays hidden until
    // the tracker can be used again.
    ASSERT_TRUE(RunUntilEvent("RequestNewTrackMidGame"));
    EXPECT_FALSE(showsTrack());
    ASSERT_TRUE(RunUntil([] { return Runner().IsTrackerAvailable(); }));
    EXPECT_TRUE(showsTrack());
}

TEST_F(RunnerSpringTest, HeLandsAllTheSameAfterAWrongSwipeOrNone) {
    GetGoing();
    for (int spring = 0; spring < 4; ++spring) {
        RiseToDance();
        // Springs 1 and 3 get the wrong swipe, 0 and 2 get none. Only a wrong swipe raises the
        // failure event, hence 2 failures. With either, the dance ends after its first window,
        // hence 4 windows.
        if (spring % 2) Swipe(CartesianDir::Left);
        ExpectLanding();
    }
    EXPECT_EQ(m_events->Count("MotionSpringGestureWindowStarted"), 4);
    EXPECT_EQ(m_events->Count("SpringGestureFailure"), 2);
}

TEST_F(RunnerSpringTest, JumpingDoesNotTakeHimPastTheSpring) {
    GetGoing();
    // Asks for a jump at every movement, so he is likely to be in the air when he comes to the
    // spring.
    Zolt::OnMovementCallback().Add(*m_events, [](const MovementInfo&) { Runner().Jump(); });
    ASSERT_TRUE(RunUntilEvent("OnSpringStart", 90));
    EXPECT_FALSE(m_events->Has("OnZoltDeath"));
}

TEST_F(RunnerSpringTest, AHitInTheDiveDoesNotCostTheSpring) {
    GetGoing();
    Press(KeyName::Up);
    RunSeconds(0.3);
    // Enters the dive from the middle of a jump, without a spring nearby.
    Runner().InternalMotionState().ForceState(Runner().CurrentState()->OnSpring({}));
    RunFrames(1);
    // No new state in return means that a hit leaves him in the dive.
    EXPECT_FALSE(Runner().CurrentState()->OnStumble());
    EXPECT_TRUE(RunUntilEvent("OnSpringStart", 0.3));
}

TEST_F(RunnerSpringTest, ASetPieceWhoseEndHeHasMissedLetsHimGo) {
    GetGoing();
    // There is no set piece on the track, so its end can never come. The state must give up by
    // itself within 3 frames.
    Runner().InternalMotionState().ForceState(Runner().CurrentState()->OnSetPiece());
    EXPECT_LT(RunOutAction().seconds, 0.05);
}

TEST_F(RunnerSpringTest, ADeadRunnerPassesTheSpringAndTakesItOnceRevived) {
    for (const bool falls : {false, true}) {
        GetGoing();
        // A fall takes longer than an instant death, so it starts 10 before the spring instead of
        // 1.
        ASSERT_TRUE(RunUntil([&] { return SpringWithin(falls ? 10 : 1); }, 60));
        if (falls) Runner().InternalMotionState().ForceState(std::make_unique<MotionFallState>());
        else EventDispatch::GenerateEvent("InstantDeath");
        ASSERT_TRUE(RunUntilEvent("OnGamePause"));
        EXPECT_FALSE(m_events->Has("OnSpringStart"));
        Revive();
        // Also accepts a spring that started while Revive() was still running, because Has() looks
        // at past events.
        EXPECT_TRUE(RunUntil([&] { return m_events->Has("OnSpringStart"); }, 1)) << falls;
    }
}

}
