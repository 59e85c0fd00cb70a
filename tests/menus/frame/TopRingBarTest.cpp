#include "menus/frame/TopRingBarOverlay.h"
#include "menus/mainmenu/FrontEndTest.h"
#include "progress/rewards/RewardParticleSystem.h"

namespace {

class TopRingBarTest : public FrontEndTest {
protected:
    static TopRingBarOverlay& Bar() { return *TopRingBarOverlay::Instance(); }
    static void Give(int rings) { RingStorage::AwardRings(rings, "test"); }
    double SecondsUntilItShows(std::string_view rings) {
        const double start = Clock::Time();
        EXPECT_TRUE(RunUntil([&] { return Bar().numGoldRings == rings; })) << Bar().numGoldRings;
        return Clock::Time() - start;
    }
};

TEST_F(TopRingBarTest, GainsCountUpAndSpendingShowsAtOnce) {
    Give(30);
    EXPECT_NEAR(SecondsUntilItShows("30"), 1, 0.05);
    Give(1000);
    EXPECT_NEAR(SecondsUntilItShows("1,030"), 2, 0.05);

    Give(500);
    RunSeconds(0.5);
    RingStorage::SpendRings(1500, "test");
    EXPECT_EQ(Bar().numGoldRings, "30");
    RunSeconds(2);
    EXPECT_EQ(Bar().numGoldRings, "30");
}

TEST_F(TopRingBarTest, StandsStillUntilEveryPauseIsTakenBack) {
    Bar().PauseCurrencyAnimation(true);
    Bar().PauseCurrencyAnimation(true);
    Give(30);
    Bar().PauseCurrencyAnimation(false);
    RunSeconds(2);
    EXPECT_EQ(Bar().numGoldRings, "0");
    Bar().PauseCurrencyAnimation(false);
    EXPECT_NEAR(SecondsUntilItShows("30"), 1, 0.05);
}

TEST_F(TopRingBarTest, WaitsForIconsThatAreOnTheirWay) {
    Give(200);
    RewardParticleSystem::Instance()->AnimateParticles(RewardParticleType::GoldRing, 200, Vector3());
    RunSeconds(0.3);
    EXPECT_EQ(Bar().numGoldRings, "0");
    EXPECT_LT(SecondsUntilItShows("200"), 1.5);
}

TEST_F(TopRingBarTest, TheRingGoesRoundBeforeTheLevelUpDialogComes) {
    XpSystem::AwardXp(1, "test", false, true);
    RunSeconds(0.2);
    EXPECT_FLOAT_EQ(Bar().progressFillAmount, 0.05f);

    GiveLevel(2, /*withDialog=*/true);
    RunSeconds(1);
    EXPECT_EQ(Bar().multiplier, 1);
    EXPECT_GT(Bar().progressFillAmount, 0.3f);
    EXPECT_FALSE(DialogStack::IsDialogShown());
    ASSERT_TRUE(RunUntil(&DialogStack::IsDialogShown));
    EXPECT_FALSE(Bar().IsLevelingUp());
}

}
