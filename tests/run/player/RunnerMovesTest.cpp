#include "common/AppModes.h"
#include "run/player/RunnerTest.h"
#include "run/player/ZoltHandling.h"
#include "run/player/states/air/MotionDiveState.h"
#include "run/player/states/air/MotionGlideState.h"
#include "run/player/states/air/MotionJumpState.h"
#include "run/player/states/ground/MotionWallRunState.h"
#include "run/player/states/springs/MotionSetPieceState.h"
#include "run/track/segments/TrackSegment.h"
#include "support/AllocationCounter.h"

namespace {

// Test fixture in which nothing hurts the runner, not even a gap.
class RunnerMovesTest : public RunnerTest {
protected:
    void SetUp() override {
        RunnerTest::SetUp();
        Runner().SetInvulnerable(true);
    }
};

TEST_F(RunnerMovesTest, TheRunnerEntersOnTheFirstPieceAndTakesNoInputThere) {
    StartRun();
    const float wayLeft = 1 - Zolt::Handling()->ZoltIntroMovementCurve().Evaluate(0);
    EXPECT_NEAR(Zolt::MeshTransform()->LocalPosition().z, -48 * wayLeft, 5);
    EXPECT_LT(Distance(Runner().GetObject().Position(), Runner().IdealPosition().Location()), 0.5f);
    EXPECT_LT(Runner().TrackPosition(), 0.5);
    Press(KeyName::Up);
    EXPECT_FALSE(m_events->Has("OnJump"));

    const float firstPiece = Runner().CurrentSpline()->Length();
    ASSERT_TRUE(RunUntil([] { return Runner().PastStartLine(); }, 3));
    EXPECT_NEAR(Runner().TrackPosition(), firstPiece, 0.6);
    EXPECT_NEAR(Zolt::MeshTransform()->LocalPosition().z, 0, 0.01);
    Press(KeyName::Up);
    EXPECT_TRUE(m_events->Has("OnJump"));
}

TEST_F(RunnerMovesTest, ALaneChangeCountsAtOnceAndIsSoonOver) {
    GetGoing();
    Lane reported = Lane::Middle;
    Zolt::OnMovementCallback().Add(*m_events, [&](const MovementInfo& movement) { reported = movement.lane; });
    Press(KeyName::Left);
    EXPECT_EQ(reported, Lane::Left);
    EXPECT_LT(PlaceAcrossTrack().x, -0.1);
    EXPECT_NEAR(RunOutAction().seconds, 0.15, 0.03);
    RunFrames(3);
    EXPECT_NEAR(PlaceAcrossTrack().x, -2, 0.1);
    m_events.reset(); // also removes the listener
}

TEST_F(RunnerMovesTest, NoPairOfGesturesJerksHimSidewaysOrLeavesHimStuck) {
    using enum KeyName;
    const struct {
        std::vector<KeyName> keys;
        int framesBetween;
        Lane lane;
    } cases[] = {
        {{Left, Up}, 1, Lane::Left},
        {{Left, Up, Down}, 1, Lane::Left},
        {{Left, Right}, 3, Lane::Middle},
        {{Left, Down}, 2, Lane::Left},
        {{Down, Right, Up}, 2, Lane::Right},
        {{Up, Left, Down}, 8, Lane::Left},
        {{Up, Left, Right, Right}, 6, Lane::Right},
        {{Up, Right}, 38, Lane::Right},     // so late that the lane change waits for the landing
        {{Left, Up, Left}, 38, Lane::Left}, // waits for the landing too, but there is no lane further left
        {{Left, Up, Down, Left}, 5, Lane::Left},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(&row - cases);
        GetGoing();
        float largest = 0, last = 0;
        const ListenerToken watch = Zolt::OnMovementCallback().Add(*m_events, [&](const MovementInfo&) {
            largest = std::max(largest, std::abs(PlaceAcrossTrack().x - std::exchange(last, PlaceAcrossTrack().x)));
        });
        for (const KeyName key : row.keys) {
            Press(key);
            RunFrames(row.framesBetween);
        }
        RunOutAction();
        RunFrames(3);
        Zolt::OnMovementCallback().Remove(watch);
        EXPECT_LT(largest, 0.8);
        EXPECT_EQ(Runner().GetLane(), row.lane);
        EXPECT_NEAR(PlaceAcrossTrack().x, 2 * (int(row.lane) - 1), 0.15);
        Press(Up);
        EXPECT_TRUE(Runner().IsJumping());
    }
}

TEST_F(RunnerMovesTest, NorDoesALaneChangeThatIsCutShortInABoost) {
    GetGoing();
    Press(KeyName::Left);
    EventDispatch::GenerateEvent("InstantVrisk");
    RunSeconds(1.2);
    ASSERT_GT(Runner().Speed(), 85);

    // Change lanes twice. Then force a jump over a gap, which interrupts the lane change.
    Press(KeyName::Right);
    Press(KeyName::Right);
    Runner().InternalMotionState().ForceState(std::make_unique<MotionJumpState>(true));
    EXPECT_LT(RunOutAction().largestSidestep, 0.8);
    EXPECT_NEAR(PlaceAcrossTrack().x, 2, 0.15);
}

TEST_F(RunnerMovesTest, ASetPieceRollsHimAtTwiceHisSpeedAndLetsHimOnlyChangeLanes) {
    GetGoing();
    TrackSegment& segment = *Runner().CurrentSegment()->NextSegment();
    TrackDatabase::TrackPiece piece = segment.Template();
    piece.pieceType.type = TrackDatabase::PieceType::SetPieceBend;
    segment.Place({piece, segment.TrackPosition()}, segment.PreviousSegment());
    ASSERT_TRUE(RunUntil(IsIn<MotionSetPieceState>, 5));

    for (const KeyName key : {KeyName::Up, KeyName::Down, KeyName::Left}) Press(key);
    EXPECT_TRUE(IsIn<MotionSetPieceState>());
    EXPECT_EQ(Runner().GetLane(), Lane::Left);
    EXPECT_NEAR(Runner().TargetSpeed(), 2 * Runner().GetPhysics().IdealSpeed(), 0.1);
    RunOutAction();
    EXPECT_NEAR(Runner().TrackPosition(), segment.TrackPosition() + segment.Length(), 2);
    EXPECT_EQ(Runner().InternalMotionState().Depth(), 1);
}

TEST_F(RunnerMovesTest, AWallRunKeepsToTheTopOfItsWallAndEndsInAStumble) {
    GetGoing();
    PlaceHazard(Outcome::Nothing, 0.5f);
    Runner().InternalMotionState().ForceState(std::make_unique<MotionWallRunState>());
    RunFrames(1);
    EXPECT_NEAR(PlaceAcrossTrack().y, 1.1, 0.01);
    EXPECT_TRUE(RunUntilEvent("OnZoltStumble", 0.15));
}

TEST_F(RunnerMovesTest, AGlideThatIsCutShortLetsTheBoostEnd) {
    GetGoing();
    EventDispatch::GenerateEvent("ReviveHeadStartActivated");
    Runner().InternalMotionState().ForceState(std::make_unique<MotionGlideState>());
    Runner().Strafe(SideDirection::Left);
    EXPECT_TRUE(RunUntilEvent("HeadStartFinished", 1.6));
    EXPECT_EQ(Runner().GetLane(), Lane::Left);

    Runner().InternalMotionState().ForceState(std::make_unique<MotionGlideState>());
    RunFrames(2);
    EXPECT_FALSE(IsIn<MotionGlideState>()); // a glide ends at once if there is ground below
}

TEST_F(RunnerMovesTest, AJumpIsAsLongAndHighAsTheTrackExpects) {
    GetGoing();
    const float length = Zolt::Handling()->GetJumpLength(Runner().Speed());
    Press(KeyName::Up);
    const Action jump = RunOutAction();
    EXPECT_NEAR(jump.seconds, 0.7, 0.03);
    EXPECT_NEAR(jump.height, 3, 0.05);
    EXPECT_NEAR(jump.distance, length, 0.7);
}

TEST_F(RunnerMovesTest, ADiveCutsAJumpShortAndEndsInARoll) {
    GetGoing();
    Press(KeyName::Up);
    RunSeconds(0.35);
    Play("tap 0.5 0.5");
    EXPECT_TRUE(IsIn<MotionDiveState>());
    ASSERT_TRUE(RunUntil([] { return Runner().IsRolling(); }, 0.2));
    EXPECT_NEAR(PlaceAcrossTrack().y, 0, 0.05);
}

TEST_F(RunnerMovesTest, AFallFromTheTopOfAJumpTakesHalfItsTime) {
    GetGoing();
    ZoltPhysics physics;
    physics.StartFall();
    EXPECT_NEAR(physics.JumpHeight(), 3, 0.01);
    int frames = 1;
    while (!physics.UpdateJump(false)) ++frames;
    EXPECT_NEAR(float(frames) * frameTime, 0.35, 0.03);
}

TEST_F(RunnerMovesTest, FurtherSwipesLengthenARollThreeTimes) {
    for (const auto [swipes, seconds] : {std::pair(0, 1.2), {1, 1.7}, {5, 2.7}}) {
        GetGoing();
        Press(KeyName::Down);
        for (int i = 0; i < swipes; ++i) {
            RunFrames(1);
            Press(KeyName::Down);
        }
        EXPECT_NEAR(RunOutAction().seconds + float(2 * swipes) * frameTime, seconds, 0.06) << swipes;
        EXPECT_EQ(m_events->Count("SpinballCharge"), std::min(swipes, 3) + 1);
    }
}

TEST_F(RunnerMovesTest, AfterTheLongestRollHeCanRollAgainBeforeAnyBarrierThatLetHimStandUp) {
    GetGoing();
    for (int i = 0; i < 4; ++i) Play("key Down");
    RunOutAction();
    RunSeconds(Zolt::Handling()->SafeUnrollTimeWindow() / 2);
    Press(KeyName::Down);
    EXPECT_TRUE(Runner().IsRolling());
}

TEST_F(RunnerMovesTest, HeDoesNotStandUpBelowABarrier) {
    GetGoing();
    PlaceHazard(Outcome::Nothing, 50);
    Press(KeyName::Down);
    EXPECT_NEAR(RunOutAction().distance, 52, 1.5);
}

TEST_F(RunnerMovesTest, HeDoesNothingUnaskedAfterAPause) {
    GetGoing();
    Input::PutFingerDown(1, {0.5f, 0.5f});
    RunFrames(2);
    AppModes::RequestMode(AppMode::PauseMenu);
    const Vector3 place = Runner().GetObject().Position();
    Input::LiftFinger(1);
    RunSeconds(1);
    EXPECT_EQ(Runner().GetObject().Position(), place);
    AppModes::RequestMode(AppMode::Game);
    RunSeconds(0.5);
    EXPECT_NE(Runner().GetObject().Position(), place);
    EXPECT_FALSE(m_events->Has("EnterMotionRollState"));
}

TEST_F(RunnerMovesTest, HisActionsLeaveTheHeapAlone) {
    GetGoing();
    RunSeconds(2); // until the HUD has appeared
    m_events.reset();
    // Stay on one track piece, because adding and removing pieces may allocate memory.
    const auto act = [&] {
        Runner().Strafe(SideDirection::Left);
        RunFrames(2);
        Runner().Jump();
        RunFrames(5);
        Runner().Strafe(SideDirection::Right);
        RunFrames(2);
        Runner().Dive();
        RunFrames(12);
    };
    std::size_t least = SIZE_MAX;
    for (int round = 0; round < 4; ++round) {
        const AllocationCounter allocations;
        act();
        least = std::min(least, allocations.Count());
    }
    EXPECT_EQ(least, 0);
}

}
