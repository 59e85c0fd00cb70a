#include "progress/rewards/DailyRewards.h"
#include "common/messages/schema/EconomyMessages.h"
#include "engine/io/Folders.h"
#include "engine/text/TimeZone.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/rewards/RewardingGameTest.h"
#include "support/ServerTuning.h"

namespace {

class DailyRewardsTest : public RewardingGameTest {
protected:
    static bool IsDue() {
        DailyRewards::UpdateRewardDue();
        return DailyRewards::IsRewardDue();
    }
    void Claim() {
        DailyRewards::GiveReward();
        RunSeconds(0.5);
        DialogStack::HideDialog();
    }
};

TEST_F(DailyRewardsTest, PaysOnceADayThroughTheWeekAndStartsAgain) {
    const int stars = StarRings();
    for (int day = 0; day < 7; ++day) {
        ASSERT_TRUE(IsDue()) << day;
        EXPECT_EQ(DailyRewards::NextRewardIndex(), day);
        Claim();
        Claim();
        PassHours(day == 0 ? 14.9 : 23.8); // just before midnight
        EXPECT_FALSE(IsDue()) << day;
        PassHours(0.2);
    }
    EXPECT_EQ(StarRings() - stars, 1 + 2 + 5);
    EXPECT_EQ(ProcessManager::GetSystem<CharacterCardSystem>()->GetNumberOfCardsInPlayerInventory("Glimmet"), 20);
    EXPECT_EQ(DailyRewards::NextRewardIndex(), 0);
    EXPECT_TRUE(DailyRewards::HasCompletedOneCycle() && IsDue());
}

TEST_F(DailyRewardsTest, WhoPlaysEverySecondDayGetsAllOfEveryWeek) {
    for (int visit = 0; visit < 9; ++visit) {
        ASSERT_TRUE(IsDue()) << visit;
        EXPECT_EQ(DailyRewards::NextRewardIndex(), visit % 7);
        Claim();
        PassHours(48);
    }
    DailyRewards::ResetToFirstDay();
    EXPECT_TRUE(IsDue());
    EXPECT_EQ(DailyRewards::NextRewardIndex(), 0);
}

TEST_F(DailyRewardsTest, AServerMayLetADayLeftOutLeadBackToTheFirst) {
    TuneFromServer({GameServerAPI::GameDataDailyRewards{.resetProgressOnDaySkip = true}});
    Claim();
    PassHours(48);
    EXPECT_TRUE(IsDue());
    EXPECT_EQ(DailyRewards::NextRewardIndex(), 0);
}

TEST_F(DailyRewardsTest, AClaimFromAWrongFutureCostsOnlyToday) {
    PassHours(24 * 400);
    ASSERT_TRUE(IsDue());
    Claim();
    PassHours(-24 * 400);
    EXPECT_FALSE(IsDue());
    PassHours(24);
    EXPECT_TRUE(IsDue());
    EXPECT_EQ(DailyRewards::NextRewardIndex(), 1);
}

TEST_F(DailyRewardsTest, ADayIsPaidOnceWhenClockOrTimeZoneGoBackAndForth) {
    Claim();
    PassHours(11);                       // eight in the evening
    TimeZone::Set("Pacific/Kiritimati"); // the next day has begun there
    ASSERT_TRUE(IsDue());
    Claim();
    for (const char* zone : {"Pacific/Pago_Pago", "Pacific/Kiritimati", "UTC"}) {
        TimeZone::Set(zone);
        EXPECT_FALSE(IsDue()) << zone;
    }
    for (const int hours : {-24, 24, -24, 24}) {
        PassHours(hours);
        EXPECT_FALSE(IsDue()) << hours;
    }
}

TEST_F(DailyRewardsTest, ThePageOffersTheNextDayAtMidnightAndAVideoDoublesItOnce) {
    const int stars = StarRings();
    OpenPage(MenuEnums::menu_daily_rewards);
    PressBack();
    EXPECT_EQ(DialogSays("Line"), "A star ring");
    PressBack();

    PassHours(15);
    AnswerVideos(ServiceSettings::VideoAnswer::Watched);
    Play("tap ClaimButton \n 1.5 tap DoubleButton");
    RunSeconds(2);
    EXPECT_EQ(DialogSays("Line"), "4 star rings");
    // Simulates a second video. It must not give the reward once more.
    StorePurchases::RequestReward(DailyRewards::VideoStoreID, 1, RewardReason::None, StorePurchases::ShowDialog::No,
                                  "Debug");
    EXPECT_EQ(StarRings() - stars, 1 + 2 + 2);
    PressBack();
    EXPECT_FALSE(DialogStack::IsDialogShown());
    PressBack();
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), MenuEnums::menu_main);
}

TEST_F(DailyRewardsTest, ThePageComesBeforeTheMenuOfWhoHasRunTwice) {
    LoadWith({{"NumberOfRuns_Total", "2"}, {"DailyRewardsNextRewardIndex", "9"}});
    Launch({"--set", "skip-calendar=false", "--data", Folders::Data()});
    ASSERT_TRUE(RunUntil([] { return bool(Scene::FindByName("ClaimButton")); }, 30));
    Play("1 tap ClaimButton \n 2.5 tap DeclineButton \n 3.5 tap NextButton");
    EXPECT_TRUE(ReachMenu());
    EXPECT_EQ(DailyRewards::NextRewardIndex(), 1);
}

}
