#include "engine/io/Folders.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/rewards/DialogContent_RateMe.h"
#include "progress/rewards/Reward.h"
#include "progress/rewards/RewardText.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/rewards/StarRingsRewards.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreContent.h"
#include "progress/tutorial/FTUEManager.h"
#include "progress/wallets/GemStorage.h"

namespace {

class RewardDialogsTest : public RewardingGameTest {
protected:
    static void Give(std::string_view id, int quantity, RewardReason reason = RewardReason::None) {
        StorePurchases::RequestReward(id, quantity, reason, StorePurchases::ShowDialog::Yes, "Debug");
    }
    std::vector<std::string> ReadDialogs() {
        std::vector<std::string> lines;
        for (RunSeconds(0.5); DialogStack::IsDialogShown(); PressBack()) lines.push_back(DialogSays("Line"));
        return lines;
    }
};

using Lines = std::vector<std::string>;

TEST_F(RewardDialogsTest, EachRewardIsAnnouncedOnce) {
    Give("Single Ring Reward", 1500);
    Reward(Reward::Prize::Cards, 3, "Ottel").Grant("Debug", RewardReason::None, StorePurchases::ShowDialog::Yes);
    RunSeconds(0.5);
    Give("Single Gem Reward", 5);
    Reward(Reward::Prize::Cards, 2, "Nubbs").Grant("Debug", RewardReason::None, StorePurchases::ShowDialog::Yes);
    EXPECT_EQ(ReadDialogs(), (Lines{"1,500 rings", "2 × Nubbs", "5 gems", "3 × Ottel"}));

    EXPECT_TRUE(StarRingsRewards::Reward(StarRingsRewards::Reason::FirstLeaderboard));
    EXPECT_TRUE(StarRingsRewards::Reward(StarRingsRewards::Reason::HighScore));
    EXPECT_FALSE(StarRingsRewards::Reward(StarRingsRewards::Reason::FirstLeaderboard));
    EXPECT_FALSE(StarRingsRewards::Reward(StarRingsRewards::Reason(4)));
    EXPECT_EQ(ReadDialogs(), (Lines{"For your first place on the leaderboard.", "A star ring"}));
}

TEST_F(RewardDialogsTest, ADoubledGiftShowsTwiceTheRingsButTheSameGems) {
    for (const auto& [id, line] : {std::pair("Single Ring Reward", "10 rings"), {"Single Gem Reward", "5 gems"}}) {
        StorePurchases::RequestReward(id, 5, RewardReason::DoubleDailyRewardConfirmation,
                                      StorePurchases::ShowDialog::Yes, "Debug",
                                      RewardDialogType::DoubleRewardConfirmation);
        EXPECT_EQ(ReadDialogs(), Lines{line});
    }
}

TEST_F(RewardDialogsTest, TheSecondSessionBringsAStarRing) {
    const auto starRingsInNextSession = [this] {
        EXPECT_TRUE(Boot({"--set", "skip-tutorial=false", "--data", Folders::Data()}));
        return StarRings();
    };
    const int before = StarRings();
    PlayerStats::SetStat(PlayerStats::StatNames::NumberOfSessions_Total, 1);
    EXPECT_EQ(starRingsInNextSession(), before + 1);
    EXPECT_TRUE(AwaitDialog("Star Ring Reward"));
    EXPECT_EQ(starRingsInNextSession(), before + 1);
}

TEST_F(RewardDialogsTest, OfTooManyTheOldestAreLeftOut) {
    for (int amount = 2; amount <= 14; ++amount) Give("Single Gem Reward", amount);
    const Lines lines = ReadDialogs();
    ASSERT_EQ(lines.size(), 11u);
    EXPECT_EQ(lines[1], "14 gems");
    EXPECT_EQ(lines.back(), "5 gems");
}

TEST_F(RewardDialogsTest, NamesAPrizeByItsKind) {
    const auto line = [](auto text, std::string_view id, int quantity) {
        return text(*StoreContent::GetStoreEntry(id), quantity);
    };
    EXPECT_EQ(line(RewardText::OfGift, "Single Star Reward", 1), "A star ring");
    EXPECT_EQ(line(RewardText::OfGift, "Daily Reward 4", 2), "20 gems");
    EXPECT_EQ(line(RewardText::OfGift, "Head Start", 2), "2 × Head start");
    EXPECT_TRUE(line(RewardText::OfWheelPrize, "booster_ring_streak", 2).starts_with("2 boosters"));
    EXPECT_EQ(line(RewardText::OfWheelPrize, "Daily Reward 7", 1), "");
}

TEST_F(RewardDialogsTest, TheOfferwallsDialogClosesAfterItsIconsAndFreesTheTopBar) {
    Give("Single Star Reward", 12, RewardReason::OfferWallReward);
    ASSERT_TRUE(AwaitDialog("Offerwall Dialog"));
    EXPECT_TRUE(TopRingBarOverlay::Instance()->IsCurrencyAnimationPaused());
    PressBack();
    EXPECT_TRUE(RunUntil([] { return !DialogStack::IsDialogShown(); }));
    EXPECT_FALSE(TopRingBarOverlay::Instance()->IsCurrencyAnimationPaused());
}

TEST_F(RewardDialogsTest, MissingGemsAreAnsweredForOnceHoweverTheDialogEnds) {
    const struct {
        const char* touch;
        bool paid;
    } endings[] = {{"key Escape", false}, {"tap Cancel", false}, {nullptr, false}, {"tap Confirm", true}};
    const int stars = StarRings();
    for (const auto& [touch, paid] : endings) {
        std::vector<bool> answers;
        GemStorage::Instance()->SpendGems(2, "Debug", "", [&](bool success) { answers.push_back(success); });
        ASSERT_TRUE(AwaitDialog("ConversionPurchase"));
        if (touch) Play(touch);
        else DialogStack::HideDialog();
        RunSeconds(1);
        EXPECT_EQ(answers, std::vector{paid});
    }
    EXPECT_EQ(stars - StarRings(), 3);
}

TEST_F(RewardDialogsTest, AShortfallIsMadeUpWithAPackOrGivenUp) {
    const auto ask = [this] {
        StorePurchases::RequestPurchase("Head Start", StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem,
                                        "Debug");
        return AwaitDialog("Require Purchase Dialog");
    };
    ASSERT_TRUE(ask());
    EXPECT_EQ(DialogSays("Amount"), "750");
    ReadDialogs();
    EXPECT_FALSE(StorePurchases::IsPurchaseInProgress());

    ASSERT_TRUE(ask());
    Play("tap Buy");
    RunSeconds(1);
    EXPECT_EQ(Rings(), 1000 - 750);
    EXPECT_NE(DialogStack::GetDialogShown(), "Require Purchase Dialog");
}

TEST_F(RewardDialogsTest, TheBuildersWelcomePaysOnce) {
    DialogStack::ShowDialog("Welcome Builder Dialog");
    Play("0.5 key Escape \n key Escape \n key Escape");
    EXPECT_EQ(GemStorage::TotalCount(), 20);
}

TEST_F(RewardDialogsTest, ASaveThatHasTheWelcomesGemsBringsNoSecondWelcome) {
    const auto boot = [this] { return Boot({"--set", "skip-tutorial=false", "--data", DataFolder()}) && Settle(); };
    ASSERT_TRUE(boot());
    LoadWith({{FTUEManager::PropertyStoreID, R"({"m_completedPhase":[0,0,0,1,0]})"}});
    ASSERT_TRUE(Tap("BuildButton") && AwaitDialog("Welcome Builder Dialog"));
    ASSERT_TRUE(Tap("Confirm") && RunUntil([] { return GemStorage::TotalCount() > 0; }));
    RunFrames(2);
    PropertyStore::PermanentDisablePropertyStore(); // as if the game were killed while the dialog closes
    ASSERT_TRUE(boot() && Tap("BuildButton"));
    EXPECT_EQ(GemStorage::TotalCount(), 20);
    EXPECT_FALSE(AwaitDialog("Welcome Builder Dialog"));
}

TEST_F(RewardDialogsTest, TheFirstRatingPaysMoreThanLaterOnes) {
    const int stars = StarRings();
    DialogContent_RateMe::Instance()->Trigger_Yes();
    RunFrames(2);
    ASSERT_TRUE(ComeBack() && Settle());
    DialogContent_RateMe::Instance()->Trigger_Yes();
    EXPECT_EQ(StarRings() - stars, 5 + 1);
}

}
