#include "run/player/jumps/JumpAnimationCurve.h"
#include "run/player/jumps/JumpDistanceCurve.h"
#include <gtest/gtest.h>

TEST(JumpCurve, IsAParabolaOverTimeAndOverDistance) {
    const JumpCurve jump(10, 10);
    const JumpDistanceCurve alongTrack(jump, 30);
    const struct {
        float time, height;
    } cases[] = {{-1, 0}, {0, 0}, {2.5f, 7.5f}, {5, 10}, {10, 0}, {12, 0}};
    for (const auto& [time, height] : cases) {
        EXPECT_FLOAT_EQ(jump.CalculateHeight(time), height) << time;
        EXPECT_FLOAT_EQ(alongTrack.CalculateHeight(time * 30), height) << time;
    }
    EXPECT_EQ(JumpCurve(10, 0).CalculateHeight(0), 0);
}

TEST(JumpCurve, AnAuthoredOneEndsWithItsLastKey) {
    const Curve curve = Curve::Line(0, 0, 1.5f, 5);
    const JumpAnimationCurve jump(2, curve);
    EXPECT_FLOAT_EQ(jump.JumpDuration(), 1.5f);
    EXPECT_FLOAT_EQ(jump.CalculateHeight(1.5f), 7);
}
