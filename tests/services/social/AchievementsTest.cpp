/*
 * Holds back the platform's answers to check how Achievements merges loads that overlap and which
 * answer it believes.
 */
#include "services/social/Achievements.h"
#include "services/social/SlowPlatform.h"
#include "support/CoreTest.h"

using namespace testing;

namespace {

using AchievementsTest = CoreTest;

TEST_F(AchievementsTest, LoadsThatOverlapBecomeOneMoreAndThePlatformsWordCounts) {
    using enum Achievements::Types;
    SlowPlatform platform;
    Achievements achievements;
    for (int call = 0; call < 3; ++call) achievements.LoadAchievements();
    ASSERT_THAT(platform.loads, SizeIs(1));
    // The first call is still waiting, so the other two have been merged. This answer releases
    // them as one second load, and the empty answer to that one replaces the completed entry.
    platform.loads[0]({{"zqAchievement41", 60, /*completed=*/true}});
    ASSERT_THAT(platform.loads, SizeIs(2));
    platform.loads[1]({});
    EXPECT_THAT(platform.loads, SizeIs(2));
    EXPECT_TRUE(Achievements::TryAwardAchievement(SkivosChain, 10));
    EXPECT_FALSE(Achievements::TryAwardAchievement(FirstSteps, 99.9f));
}

}
