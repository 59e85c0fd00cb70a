#include "progress/wheel/WheelOfFortune.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/store/StoreContent.h"
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "services/server/VriskServer.h"
#include <numeric>

namespace {

using Payment = WheelOfFortune::Payment;

class WheelOfFortuneTest : public RewardingGameTest {
protected:
    static WheelOfFortuneSettings& Spins() { return *WheelOfFortuneSettings::Instance(); }
    static WheelOfFortuneRewards& Prizes() { return *WheelOfFortuneRewards::Instance(); }
    static void WatchVideo() {
        StorePurchases::RequestReward(WheelOfFortuneSettings::VideoStoreID, 1, RewardReason::None,
                                      StorePurchases::ShowDialog::No, "Debug");
    }

    WheelOfFortune m_wheel;
};

TEST_F(WheelOfFortuneTest, TwoSpinsAreFreeAndOneIsForAVideoUntilTheWindowHasPassed) {
    m_wheel.Open();
    for (const Payment payment : {Payment::Free, Payment::Free, Payment::Video}) {
        EXPECT_EQ(Spins().CanWatchAdForFreeSpin(), payment == Payment::Video);
        if (payment == Payment::Video) WatchVideo();
        ASSERT_EQ(WheelOfFortune::SpinInHand(), payment);
        m_wheel.Spin(payment);
    }
    EXPECT_FALSE(WheelOfFortune::SpinInHand() || Spins().CanWatchAdForFreeSpin());

    RunFrames(2);
    ASSERT_TRUE(ComeBack() && Settle());
    EXPECT_NEAR(Spins().RefreshAndGetSecondsUntilFreeSpin(), 6 * 3600, 60);
    EXPECT_FALSE(WheelOfFortune::SpinInHand() || Spins().CanWatchAdForFreeSpin());
    PassHours(6);
    Spins().RefreshAndGetSecondsUntilFreeSpin();
    EXPECT_EQ(WheelOfFortune::SpinInHand(), Payment::Free);
}

TEST_F(WheelOfFortuneTest, KeepsItsPrizesUntilItIsSpun) {
    const auto reopen = [this] {
        m_wheel.Leave();
        m_wheel.Open();
        return Prizes().GetSegments();
    };
    const auto first = reopen();
    for (const WheelPrize& prize : first) EXPECT_EQ(std::ranges::count(first, prize), 1);
    EXPECT_EQ(reopen(), first);
    m_wheel.Spin(Payment::Free);
    EXPECT_NE(reopen(), first);
}

TEST_F(WheelOfFortuneTest, ASpinIsInTheSaveAtOnce) {
    m_wheel.Open();
    m_wheel.Spin(Payment::Free);
    RunFrames(2);
    PropertyStore::PermanentDisablePropertyStore(); // as if the game were killed
    const std::string weights = Prizes().SavePrizeWeightingsAsString();
    ASSERT_TRUE(ComeBack());
    EXPECT_FALSE(Spins().FreebieSpinAvailable());
    EXPECT_EQ(WheelofFortuneAnalytics::Instance()->TotalSpins(), 1);
    EXPECT_EQ(Prizes().SavePrizeWeightingsAsString(), weights);
}

TEST_F(WheelOfFortuneTest, PrizesComeAsOftenAsTheOddsSay) {
    constexpr int spins = 100'000;
    Prizes().LayOut(1);
    // Groups the prizes by their shown odds, in steps of five percent. The values count how often a group should win,
    // and how often it has won.
    std::map<int, std::pair<double, int>> bands;
    for (int spin = 0; spin < spins; ++spin) {
        const auto odds = Prizes().GetOdds();
        ASSERT_NEAR(std::reduce(odds.begin(), odds.end()), 1, 1e-9);
        const auto bandOf = [&](int segment) { return segment == 0 ? -1 : int(odds[segment] * 20); };
        for (int segment = 0; segment < std::ssize(odds); ++segment) bands[bandOf(segment)].first += odds[segment];
        ++bands[bandOf(Prizes().PickWinningPrize())].second;
    }
    EXPECT_GE(bands.size(), 5u);
    for (const auto& [band, count] : bands)
        EXPECT_NEAR(count.second, count.first, 4 * std::sqrt(count.first) + 1) << band;
}

TEST_F(WheelOfFortuneTest, WhoHasItsHeroesOftenFindsABundleOfBoosters) {
    Prizes().LoadJackpot("wof_reward3,16,True,0,5");
    Prizes().LayOut(1);
    EXPECT_EQ(Prizes().GetSegments()[0].entry->m_identifier, "wof_reward3") << "stays until it is won";

    // Every new jackpot is cards until the player has these heroes.
    UnlockHeroesOfTheWheel();
    int bundles = 0;
    for (int seed = 0; seed < 200; ++seed) {
        Prizes().LoadJackpot("");
        Prizes().LayOut(seed);
        if (Prizes().GetJackpotType() != WheelofFortuneAnalytics::PrizeType::FakeJackpot) continue;
        ++bundles;
        const WheelPrize jackpot = Prizes().GetSegments()[0];
        EXPECT_GE(jackpot.Quantity(), 8) << jackpot.entry->m_identifier;
        Prizes().LoadJackpot(Prizes().SaveJackpot());
        Prizes().LayOut(seed + 1);
        EXPECT_EQ(Prizes().GetSegments()[0], jackpot) << "until it is won";
    }
    EXPECT_NEAR(bundles, 40, 15);
}

// If the rings from one spin paid for the next one, players could win all other prizes for nothing.
TEST_F(WheelOfFortuneTest, ABoughtSpinBringsFewerRingsThanItCostsEvenWhenStarRingsAreHalfPrice) {
    UnlockHeroesOfTheWheel();
    const StoreEntry& pack = *StoreContent::GetStoreEntry("Korvex Large");
    const double ringsPerStarRing = StoreUtils::GetItemCost(pack) / 2.0 / pack.m_awards.m_playerStars;
    const int price = ProcessManager::GetSystem<VriskServer>()->GetGameData().WheelOfFortune().spinCostKorvex;

    constexpr int spins = 30'000;
    double rings = 0;
    Prizes().LayOut(1);
    for (int spin = 0; spin < spins; ++spin) {
        const int segment = Prizes().PickWinningPrize();
        const auto& [entry, multiplier] = Prizes().GetSegments()[segment];
        rings += multiplier * (entry->m_awards.m_playerRings + ringsPerStarRing * entry->m_awards.m_playerStars);
        Prizes().ReplacePrize(segment);
    }
    EXPECT_LT(rings / spins, price * ringsPerStarRing);
}

TEST_F(WheelOfFortuneTest, AJackpotThatIsWonIsFollowedByAnother) {
    Prizes().LayOut(1);
    const WheelPrize jackpot = Prizes().GetSegments()[0];
    Prizes().LoadJackpot(jackpot.entry->m_identifier + ",1,False,100,0");
    m_wheel.Open();
    const WheelOfFortune::Win win = m_wheel.Spin(Payment::Free);
    EXPECT_EQ(win.segment, 0);
    EXPECT_EQ(win.prize, jackpot);
    EXPECT_NE(Prizes().GetSegments()[0], jackpot);
    EXPECT_LT(Prizes().GetOdds()[0], 0.2);
}

TEST_F(WheelOfFortuneTest, ASpinFromAWrongFutureCostsOneWindow) {
    PassHours(24 * 400);
    Spins().OnFreeSpinConsumed();
    Spins().OnFreeSpinConsumed();
    PassHours(-24 * 400);
    EXPECT_NEAR(Spins().RefreshAndGetSecondsUntilFreeSpin(), 6 * 3600, 1);
}

TEST_F(WheelOfFortuneTest, SettingTheClockBackAndForthBringsNoSpin) {
    Spins().OnFreeSpinConsumed(); // the very first one doesn't count
    Spins().OnFreeSpinConsumed();
    for (const int hours : {-24, 24}) {
        PassHours(hours);
        Spins().RefreshAndGetSecondsUntilFreeSpin();
        EXPECT_FALSE(Spins().HasFreeSpin()) << hours;
    }
}

TEST_F(WheelOfFortuneTest, WhatDoesNotFitInASaveCountsAsMissing) {
    for (const char* weights :
         {"", "1,2,3", "2,14,14,14,14,14,14,14,0", "-5,21,14,14,14,14,14,14", "0,0,0,0,0,0,0,0", "a,b"}) {
        LoadWith({{"WheelOfFortuneSegmentWeightings", weights}, {"WheelOfFortuneCachedJackpotData", weights}});
        EXPECT_EQ(Prizes().SavePrizeWeightingsAsString(), "2,14,14,14,14,14,14,14") << weights;
        Prizes().LayOut(1);
    }
    const ExpectedErrors errors;
    LoadWith({{"WOFPropertyContainer", "{no"}});
    EXPECT_EQ(errors.Texts().size(), 1u);
    EXPECT_TRUE(Spins().FreebieSpinAvailable());
}

}
