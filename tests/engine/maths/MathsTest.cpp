/*
 * Pins down scalar, vector, rotation and matrix functions by worked values. Each test stands
 * alone. Many inputs lie at the edges, such as NaN, zero length, opposite directions and a
 * quaternion of four zeros, where a plain formula would divide by zero or lose its direction.
 * Vectors that come out of trigonometry are compared through IsNear, which allows a small
 * distance, while results that must be exact use EXPECT_EQ.
 */
#include "engine/maths/Maths.h"
#include <climits>
#include <gmock/gmock.h>

using namespace engine;

namespace {

MATCHER_P3(IsNear, x, y, z, "") {
    *result_listener << arg.x << ", " << arg.y << ", " << arg.z;
    return Distance(arg, Vector3(x, y, z)) < 0.001f;
}

// Halves go to the even neighbour, so 0.5 gives 0 and 2.5 gives 2. 2147483648 is one more than
// INT_MAX and is held at that limit, and NaN becomes 0.
TEST(Scalars, BecomeWholeNumbersWithoutOverflow) {
    const struct {
        float value;
        int rounded, truncated;
    } cases[] = {{0.5f, 0, 0},
                 {1.5f, 2, 1},
                 {2.5f, 2, 2},
                 {-2.7f, -3, -2},
                 {2147483648.0f, INT_MAX, INT_MAX},
                 {-infinity, INT_MIN, INT_MIN},
                 {NAN, 0, 0}};
    for (const auto& [value, rounded, truncated] : cases) {
        EXPECT_EQ(RoundToInt(value), rounded) << value;
        EXPECT_EQ(TruncateToInt(value), truncated) << value;
    }
    EXPECT_EQ(CeilToInt(75 * 1.5f), 113);
    EXPECT_EQ(TruncateToInt<std::int64_t>(1e19), INT64_MAX);
    EXPECT_EQ(WrappingAdd(INT_MAX, 1), INT_MIN);
    EXPECT_EQ(WrappingMultiply<std::uint16_t>(65535, 65535), 1);
}

TEST(Scalars, CompareByTheirSizeAndWrapFromBelow) {
    EXPECT_TRUE(AboutEqual(1e6f, 1e6f + 0.5f));
    EXPECT_TRUE(AboutEqual(0.0f, 0.0f));
    EXPECT_FALSE(AboutEqual(0.0f, 1e-20f));
    EXPECT_EQ(Repeat(-1, 4), 3);
    EXPECT_EQ(PingPong(5, 4), 3);
    EXPECT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_EQ(DeltaAngle(10, 350), -20);
}

TEST(SmoothDamp, FollowsItsFormulaAndNeverOvershoots) {
    float velocity = 0;
    EXPECT_NEAR(SmoothDamp(0, 10, velocity, 1, 0.5f), 10 - 20 / 2.715f, 1e-5f);
    EXPECT_NEAR(velocity, 20 / 2.715f, 1e-5f);

    Vector3 rushing(500, 0, 0);
    EXPECT_EQ(SmoothDamp(Vector3(), Vector3(1, 0, 0), rushing, 1, 0.1f), Vector3(1, 0, 0));
    EXPECT_EQ(rushing, Vector3());

    velocity = 3;
    EXPECT_EQ(SmoothDamp(2, 10, velocity, 0, 0), 2) << "a paused frame";
    EXPECT_EQ(velocity, 3);
}

TEST(Vectors, WithoutADirectionGiveNoNaN) {
    EXPECT_EQ(Normalised(Vector3(0.000009f, 0, 0)), Vector3());
    EXPECT_EQ(Angle(Vector3(), Direction::up), 0);
    EXPECT_NEAR(Angle(Vector3(0.1f, 0.2f, 0.3f), Vector3(-0.3f, -0.6f, -0.9f)), 180, 0.05f);
    EXPECT_THAT(Slerp(Vector3(), Direction::up, 0.5f), IsNear(0, 0.5, 0));
    EXPECT_EQ(MoveTowards(Direction::up, Direction::up, 0), Direction::up);
}

TEST(Vectors, TurnEvenlyEvenToTheOppositeSide) {
    // Length and direction are blended apart: halfway from 1 to 3 is 2, and 2 at 45 degrees is
    // 1.4142 on each axis.
    EXPECT_THAT(Slerp(Vector3(1, 0, 0), Vector3(0, 3, 0), 0.5f), IsNear(1.4142, 1.4142, 0));
    // Opposite directions leave the plane of the turn open, so the check asks for 90 degrees from
    // the start and not for a certain vector.
    for (const Vector3& from : {Direction::up, Direction::forward, Normalised(Vector3(1, 2, 3))}) {
        EXPECT_NEAR(Angle(from, Slerp(from, -from, 0.5f)), 90, 0.01f);
        EXPECT_THAT(FromToRotation(from, -from) * from, IsNear(-from.x, -from.y, -from.z));
    }
}

TEST(Rotations, AreLeftHandedAndTurnAboutZThenXThenY) {
    EXPECT_THAT(FromEuler(0, 90, 0) * Direction::forward, IsNear(1, 0, 0));
    EXPECT_THAT(FromEuler(90, 0, 0) * Direction::forward, IsNear(0, -1, 0));
    // Right turns to up about z, up to forward about x, and forward back to right about y. Another
    // order, such as x, y, z, would end at back.
    EXPECT_THAT(FromEuler(90, 90, 90) * Direction::right, IsNear(1, 0, 0));
    EXPECT_THAT(FromEuler(90, 90, 0) * Direction::up, IsNear(1, 0, 0));
    EXPECT_EQ(SignedAngle(Direction::forward, Direction::left, Direction::up), -90);
}

TEST(Rotations, ReadBackAsEulerAnglesOfOneCircle) {
    EXPECT_THAT(ToEuler(FromEuler(-30, -100, 20)), IsNear(330, 260, 20));
    EXPECT_THAT(ToEuler(FromEuler(40, 0, 0) * FromEuler(0, 0, 70)), IsNear(40, 0, 70));
    // At x = 90 and x = -90, y and z turn about the same axis and the angles read back may differ,
    // so the rotations are compared instead of the angles.
    for (float x = -180; x <= 180; x += 45) {
        for (const Vector3& angles : {Vector3(x, 25, 200), Vector3(x, -130, 0), Vector3(x, 0, 90)})
            EXPECT_EQ(Angle(FromEuler(ToEuler(FromEuler(angles))), FromEuler(angles)), 0) << x;
    }
}

TEST(Rotations, LookAlongForwardWhateverUpIs) {
    EXPECT_EQ(LookRotation(Vector3()), noRotation);
    EXPECT_THAT(LookRotation({3, 0, 0}, {0, 0, 2}) * Direction::up, IsNear(0, 0, 1));
    for (const Vector3& forward : {Direction::up, Direction::down, Direction::back, Normalised(Vector3(1, -2, 3))})
        EXPECT_THAT(LookRotation(forward) * Direction::forward, IsNear(forward.x, forward.y, forward.z));
}

TEST(Rotations, TakeTheShorterWay) {
    const Quaternion from = FromEuler(0, 10, 0), to = FromEuler(0, 330, 0);
    // From 10 to 330 the short way is -40 degrees, so 0.75 gives 10 - 30 = -20, read back as 340.
    // A factor of 2 stops at 330 when clamped and reaches 10 - 80 = -70, or 290, when not.
    EXPECT_THAT(ToEuler(Slerp(from, to, 0.75f)), IsNear(0, 340, 0));
    EXPECT_THAT(ToEuler(Lerp(from, to, 0.5f)), IsNear(0, 350, 0));
    EXPECT_THAT(ToEuler(Slerp(from, to, 2)), IsNear(0, 330, 0));
    EXPECT_THAT(ToEuler(SlerpUnclamped(from, to, 2)), IsNear(0, 290, 0));
    EXPECT_THAT(ToEuler(RotateTowards(from, to, 4)), IsNear(0, 6, 0));
    const AxisAngle turn = ToAxisAngle(FromAxisAngle({0, 0, 5}, 200));
    EXPECT_THAT(turn.axis * turn.degrees, IsNear(0, 0, 200));
}

TEST(Rotations, OfFourZerosTurnNothing) {
    const Vector3 point(1, 2, 3);
    for (const Quaternion& rotation :
         {zeroRotation, Inverse(zeroRotation), Normalised(zeroRotation), Lerp(zeroRotation, zeroRotation, 0.5f),
          Slerp(zeroRotation, noRotation, 0.5f), RotateTowards(zeroRotation, zeroRotation, 1)})
        EXPECT_EQ(rotation * point, point);
    EXPECT_EQ(ToEuler(zeroRotation), Vector3());
    EXPECT_EQ(ToAxisAngle(zeroRotation).degrees, 0);
    EXPECT_EQ(MakeMatrix({}, zeroRotation, Vector3(1)), Matrix());
}

TEST(Matrices, ScaleThenTurnThenMove) {
    const Matrix matrix = MakeMatrix({10, 0, 0}, FromEuler(0, 90, 0), {1, 1, 2});
    // (0, 1, 1) scales to (0, 1, 2), turns to (2, 1, 0) and moves to (12, 1, 0).
    EXPECT_THAT(TransformPoint(matrix, {0, 1, 1}), IsNear(12, 1, 0));
    EXPECT_THAT(TransformPoint(Inverse(matrix), {12, 1, 0}), IsNear(0, 1, 1));
    EXPECT_EQ(Inverse(MakeMatrix({}, noRotation, {1, 0, 1})), Matrix(0));
}

}
