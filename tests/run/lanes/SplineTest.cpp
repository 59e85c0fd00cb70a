#include "run/lanes/Lanes.h"
#include "support/WorldTest.h"

using SplineTest = WorldTest;

TEST_F(SplineTest, ABendIsWalkedByItsLengthWithoutAJerk) {
    constexpr float radius = 24;
    const Spline& bend = MakeBend(radius);
    EXPECT_NEAR(bend.Length(), radius * pi / 2, 0.01f);

    Spline::TrackerContext context;
    LightweightTransform previous = bend.GetTransform(0.001f);
    for (float distance = 0.1f; distance < bend.Length(); distance += 0.1f) {
        const LightweightTransform here = bend.GetTransform(distance, &context);
        EXPECT_EQ(here, bend.GetTransform(distance));
        EXPECT_LT(Distance(here.Location(), OnBend(radius, distance / radius * radiansToDegrees)), 0.03f) << distance;
        EXPECT_LT(Angle(here.Forwards(), previous.Forwards()), 0.6f) << distance;
        EXPECT_NEAR(bend.EstimateDistanceAlongSpline(here.Location() + here.Up()).lineDistance, distance, 0.02f);
        previous = here;
    }
    EXPECT_LT(Distance(bend.GetTransform(1000).Location(), OnBend(radius, 90)), 0.001f);
    EXPECT_NEAR(bend.CalculateCurvatureAt(18, 2), 2 / radius * radiansToDegrees, 0.2f);
    EXPECT_EQ(bend.CalculateCurvatureAt(0, 2), 0);
}

TEST_F(SplineTest, CoarserSamplesMeasureItShorter) {
    Spline& bend = MakeBend(24);
    const float length = bend.Length();
    bend.SetSplineAccuracy(100);
    RunFrames(1);
    EXPECT_LT(bend.Length(), length - 0.001f);
    const Vector3 last = bend[bend.KnotCount() - 1].Position(), before = bend[bend.KnotCount() - 2].Position();
    EXPECT_TRUE(AboutEqual(bend.GetControlPoint(Spline::ControlPoint::End), last * 2.0f - before));
}

TEST_F(SplineTest, KnotsBankIt) {
    Spline& straight = MakeStraight({}, 10);
    straight[1].GetObject().SetRotation(FromEuler(0, 0, 60));
    const LightweightTransform middle = straight.GetTransform(5);
    EXPECT_TRUE(AboutEqual(middle.Location(), {0, 0, 5}));
    EXPECT_NEAR(Angle(middle.Up(), Direction::up), 30, 0.01f);
}

TEST_F(SplineTest, AFinalisedOneTakesNoStepsAndStillFollowsItsObject) {
    Spline& bend = MakeBend(24);
    const Vector3 before = bend.GetTransform(10).Location();
    bend.Finalise();
    bend.GetObject().SetPosition({0, 30, 0});

    EXPECT_FALSE(bend.Enabled());
    EXPECT_FALSE(bend[3].Active());
    EXPECT_FALSE(bend.CalculateIsDirty());
    EXPECT_LT(Distance(bend.GetTransform(10).Location(), before + Vector3(0, 30, 0)), 0.001f);
}

TEST_F(SplineTest, IsMeasuredAgainWhenKnotsComeAndGo) {
    Spline& spline = MakeStraight({}, 10);
    RunFrames(2);
    const SplineKnot& middle = spline.AddKnotAfter(spline[0]);
    EXPECT_TRUE(AboutEqual(middle.Position(), {0, 0, 5}));
    SplineKnot& last = spline.AddKnotAfter(spline[2]);
    RunFrames(2);
    EXPECT_EQ(last.Name(), "Knot 3");
    EXPECT_NEAR(spline.Length(), 11, 0.3f);

    last.GetObject().Destroy();
    RunFrames(3);
    EXPECT_NEAR(spline.Length(), 10, 0.001f);
    EXPECT_TRUE(AboutEqual(spline.AddKnotBefore(spline[0]).Position(), {0, 0, -1}));
    EXPECT_TRUE(AboutEqual(spline.AddKnotBefore(spline[1]).Position(), {0, 0, -0.5f}));
    EXPECT_THROW(spline.GetKnotPosition(MakeStraight({}, 1)[0]), std::invalid_argument);
}
