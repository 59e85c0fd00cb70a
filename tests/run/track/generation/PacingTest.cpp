/*
 * Checks that springs raise the difficulty within a run and that slow motions combine into one
 * clock scale.
 */
#include "common/events/EventDispatch.h"
#include "run/track/objects/SpringTV.h"
#include "run/track/pacing/Difficulty.h"
#include "run/track/pacing/TimeScaler.h"
#include "support/CoreTest.h"

using PacingTest = CoreTest;

TEST_F(PacingTest, SpringsRaiseTheDifficultyUntilTheRunEndsInEitherWay) {
    Make<Difficulty>();
    for (const std::string_view end : {"OnGameFinished", "RunCancelled"}) {
        // Eleven springs from level 1 would reach 12, so this also shows the cap at 10.
        for (int spring = 0; spring < 11; ++spring)
            EventDispatch::GenerateEvent("OnSpringStart", SpringTV::Type::Random);
        EXPECT_EQ(Difficulty::GetCurrentDifficultyLevel(), 10);
        EventDispatch::GenerateEvent(end);
        EXPECT_EQ(Difficulty::GetCurrentDifficultyLevel(), 1) << end;
    }
}

TEST_F(PacingTest, SlowMotionsMultiplyAndAPauseKeepsTheFixedStep) {
    Make<TimeScaler>();
    TimeScaler::SetGameplayScale(0.5f);
    TimeScaler::SetBulletTimeScale(0.5f);
    RunFrames(1);
    EXPECT_EQ(Clock::Scale(), 0.25f);
    TimeScaler::SetScale(0);
    RunFrames(1);
    EXPECT_EQ(Clock::Scale(), 0);
    // The step stays at the value for a scale of 0.25, 0.02 * 0.25 = 0.005, because a scale of
    // zero would leave no step.
    EXPECT_FLOAT_EQ(Clock::FixedStep(), 0.005f);
}
