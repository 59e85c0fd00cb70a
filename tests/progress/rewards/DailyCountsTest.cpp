#include "common/events/EventDispatch.h"
#include "progress/characters/cards/CharacterCardDailyLimits.h"
#include "progress/rewards/DailyRewards.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/store/StorePurchases.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "services/tuning/RunTuning.h"

namespace {

class DailyCountsTest : public RewardingGameTest {
protected:
    static WheelOfFortuneSettings& Wheel() { return *WheelOfFortuneSettings::Instance(); }
    static void WatchVideosAtTheWheel() {
        for (int video = 0; video < 5; ++video) {
            StorePurchases::RequestReward(WheelOfFortuneSettings::VideoStoreID, 1, RewardReason::None,
                                          StorePurchases::ShowDialog::No, "Debug");
            Wheel().OnVideoSpinConsumed();
        }
        Wheel().OnFreeSpinConsumed(); // after that, a video gives another spin
    }
    static bool OffersVideoAtTheWheel() {
        Wheel().RefreshAndGetSecondsUntilFreeSpin();
        if (Wheel().HasFreeSpin()) Wheel().OnFreeSpinConsumed();
        Wheel().RefreshAndGetSecondsUntilFreeSpin();
        return Wheel().CanWatchAdForFreeSpin();
    }

    static bool OffersVideo() { return RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/false); }

    struct Cards {
        CharacterCardDailyLimits limits;
    };
    static void FindCards() { Shared<Cards>().limits.CountCardsCollected(2); }
    static bool HasCards() {
        Shared<Cards>().limits.CheckDailyLimit();
        return !Shared<Cards>().limits.MetDailyLimit();
    }
};

TEST_F(DailyCountsTest, EachBeginsAnewAtMidnightWithoutARestart) {
    const_cast<GameData_RewardedVideos&>(RunTuning().RewardedVideos()).maxRewardedVideosPerDay = 1;
    EventDispatch::GenerateEvent("GameDataUpdated", RunTuning(), GameDataTypes::Server);
    Shared<Cards>().limits.Initialise(/*dailyCollectionCap=*/1, {});
    Wheel().OnFreeSpinConsumed(); // the very first free spin doesn't use up the free spin of the day

    const struct {
        const char* what;
        void (*useUp)();
        bool (*hasMore)();
    } counts[] = {
        {"videos at the wheel", &WatchVideosAtTheWheel, &OffersVideoAtTheWheel},
        {"all videos", &RewardedVideoStatus::NotifyVideoWatched, &OffersVideo},
        {"cards", &FindCards, &HasCards},
        {"the calendar", &DailyRewards::GiveReward, &DailyRewards::IsRewardDue},
    };
    PassHours(14.5); // half past eleven in the evening
    for (int day = 0; day < 3; ++day) {
        for (const auto& [what, useUp, hasMore] : counts) {
            SCOPED_TRACE(fmt::format("{} on day {}", what, day));
            EXPECT_TRUE(hasMore());
            useUp();
            EXPECT_FALSE(hasMore());
        }
        PassHours(day == 0 ? 1 : 24);
    }
}

}
