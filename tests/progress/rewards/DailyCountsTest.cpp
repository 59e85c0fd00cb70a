#include "common/events/EventDispatch.h"
#include "progress/characters/cards/CharacterCardDailyLimits.h"
#include "progress/rewards/DailyRewards.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/store/StorePurchases.h"
#include "progress/wheel/WheelOfFortuneSettings.h"
#include "run/rings/Korvex.h"
#include "run/rings/KorvexGenerator.h"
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
        Wheel().OnFreeSpinConsumed(); // which allows another for a video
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
    Wheel().OnFreeSpinConsumed(); // the very first, which does not count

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

// The track that waits at home was made by the counts of the day before.
TEST_F(DailyCountsTest, TheFirstRunAfterMidnightMayHaveAStarRingAgain) {
    const auto mayHaveOne = [] { return KorvexGenerator::CanSpawnKorvex(1e6) || Scene::FindFirst<Korvex>(); };
    EXPECT_TRUE(mayHaveOne());
    KorvexGenerator::KorvexCollected();
    EXPECT_FALSE(mayHaveOne());
    PassHours(15.5);
    ASSERT_TRUE(PressPlay());
    EXPECT_TRUE(mayHaveOne());
}

}
