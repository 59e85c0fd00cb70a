#include "run/lanes/SplineTracker.h"
#include "run/lanes/Lanes.h"
#include "run/lanes/Track.h"
#include "support/WorldTest.h"

using SplineTrackerTest = WorldTest;

TEST_F(SplineTrackerTest, MeetsTheEndsAsItsTypeSays) {
    using enum SplineTracker::Type;
    using enum Direction_1D;
    const struct {
        SplineTracker::Type type;
        Direction_1D direction;
        float from, by, to, travelled;
        bool tracking, reversed;
    } cases[] = {
        {OneShot, Forwards, 95, 10, 100, 5, false, false}, {OneShot, Backwards, 3, 10, 0, -3, false, true},
        {Loop, Forwards, 98, 5, 3, 5, true, false},        {Loop, Backwards, 2, 5, 97, -5, true, true},
        {PingPong, Forwards, 98, 5, 97, 5, true, true},    {PingPong, Backwards, 2, 5, 3, -5, true, false},
    };
    Spline& lane = MakeStraight({}, 100);
    for (const auto& given : cases) {
        SCOPED_TRACE(fmt::format("{} {}", NameOf(given.type), NameOf(given.direction)));
        SplineTracker tracker;
        tracker.SetTarget(lane);
        tracker.SetTrackerType(given.type);
        tracker.Start(0, given.from, given.direction);
        EXPECT_EQ(tracker.CalculatePositionAfterForwardMovement(given.by), given.to);
        EXPECT_TRUE(tracker.UpdatePositionByDelta(given.by));
        EXPECT_EQ(tracker.CurrentDistance(), given.to);
        EXPECT_EQ(tracker.PreviousDelta(), given.travelled);
        EXPECT_EQ(tracker.Tracking(), given.tracking);
        EXPECT_NEAR(tracker.CurrentSplineTransform().Forwards().z, given.reversed ? -1 : 1, 0.001f);
    }
}

TEST_F(SplineTrackerTest, LosesNoDistanceAtAJoinInEitherDirection) {
    Track& track = Make<Track>();
    Spline &first = MakeStraight({}, 100, track.GetObject()),
           &second = MakeStraight({0, 0, 100}, 50, track.GetObject());
    std::string heard;
    first.OnTrackEnd().Add(track, [&](Spline&) { heard += "left "; });
    second.OnTrackStart().Add(track, [&](Spline&) { heard += "entered "; });
    SplineTracker runner(first, 95, 0);
    runner.SetIsVIP(true);
    runner.OnStop().Add(Bind<&Track::OnSplineStop>(&track));
    SplineTracker follower = runner.Clone();

    for (SplineTracker* tracker : {&runner, &follower}) {
        tracker->UpdatePositionByDelta(10);
        EXPECT_EQ(tracker->Target(), second);
        EXPECT_EQ(tracker->PreviousDelta(), 10);
        EXPECT_FLOAT_EQ(tracker->CurrentSplineTransform().Location().z, 105);
    }
    EXPECT_EQ(heard, "left entered ");

    follower.Reverse();
    follower.UpdatePositionByDelta(15);
    EXPECT_EQ(follower.Target(), first);
    EXPECT_FLOAT_EQ(follower.CurrentDistance(), 90);
    runner.UpdatePositionByDelta(60);
    EXPECT_FALSE(runner.CanUpdate());
}

TEST_F(SplineTrackerTest, ALaneChangeAtTheSameDistanceGivesTheNewLane) {
    Track& track = Make<Track>();
    Spline& middle = MakeStraight({}, 32, track.GetObject());
    for (const float x : {4.0f, 2.0f, 0.01f}) MakeStraight({x, 0, 0}, 32, track.GetObject());
    SplineTracker tracker(middle, 10, 30);

    EXPECT_FALSE(track.GetSplineToSideOf(middle, tracker.CurrentSplineTransform(), SideDirection::Left).IsValid());
    track.GetSplineToSideOf(middle, tracker.CurrentSplineTransform(), SideDirection::Right).ApplyTo(tracker);
    EXPECT_TRUE(AboutEqual(tracker.CurrentSplineTransform().Location(), {2, 0, 10}));
    EXPECT_EQ(tracker.TrackSpeed(), 30);
    const SplineUtils::SplineParameters back = track.GetNearestSpline({3.5f, 0, 10}, Direction::back);
    EXPECT_EQ(back.target->GetTransform(back.startPosition).Location(), Vector3(4, 0, 10));
    EXPECT_EQ(back.travelDirection, Direction_1D::Backwards);
}

TEST_F(SplineTrackerTest, DoesNotStickAtAKnotOnceItHasTurnedRound) {
    Spline& bend = MakeBend(24);
    SplineTracker tracker(bend, 30, 0);
    tracker.Reverse();
    tracker.UpdatePositionByDelta(20);
    EXPECT_EQ(tracker.CurrentSplineTransform().Location(), bend.GetTransform(10).Location());
}

TEST_F(SplineTrackerTest, AFollowerCatchesUpAtABoundedPaceUnlessItTeleports) {
    RunFrames(1);
    SplineTracker tracker(MakeStraight({}, 100), 10, 1 / frameTime);
    EXPECT_NEAR(tracker.Update({{0, 0, 10.3f}, noRotation}).Location().z, 11, 0.001f);
    EXPECT_NEAR(tracker.Update({{0, 0, 5}, noRotation}).Location().z, 6.5f, 0.001f);
    tracker.RequestTeleport();
    EXPECT_NEAR(tracker.Update({{0, 0, 5}, noRotation}).Location().z, 12, 0.001f);
}
