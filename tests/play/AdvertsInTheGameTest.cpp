#include "core/systems/ProcessManager.h"
#include "engine/device/Screen.h"
#include "engine/io/LocalAnswers.h"
#include "engine/ui/Rectangle.h"
#include "progress/rewards/RewardingGameTest.h"
#include "progress/stats/PlayerStats.h"
#include "services/adverts/AdvertHarnessOverlay.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "services/adverts/VriskAdSettings.h"
#include "services/adverts/VriskBannerProviderGameData.h"
#include "services/adverts/sdk/AdvertCard.h"
#include "services/adverts/sdk/PublisherAdverts.h"
#include "services/server/VriskServer.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/OverlaySystem.h"
#include "shell/stacks/ScreenBlockController.h"
#include "support/HoldBackVideos.h"
#include "support/Reports.h"

using namespace testing;

namespace {

using engine::Ref;

class AdvertsInTheGameTest : public RewardingGameTest {
protected:
    static bool Shows(std::string_view overlay) {
        return OverlaySystem::Instance().FindOverlayRoot(overlay)->IsShowing();
    }
    static bool HasBanner() { return Shows(BannerVisibilityManager::OverlayBannerID); }
    // Returns the distance between the page and the lower edge of the screen, in pixels.
    static float PageEnd() {
        const Ref<MenuRoot> page = MenuStack::Instance().GetMenuPage(MenuStack::GetCurrentPageEnum());
        return Rectangle::Of(*page->GetObject().FindChild("SafeZone")).ScreenBounds().y;
    }
    static GameData& Tuning() { return ProcessManager::GetSystem<VriskServer>()->GetGameData(); }
    template <class Section> static void Retune(const Section& section, std::invocable<Section&> auto change) {
        change(const_cast<Section&>(section));
        EventDispatch::GenerateEvent("GameDataUpdated", Tuning(), GameDataTypes::Server);
    }
    void StartVideo() {
        AdvertHarnessOverlay::ActivateRewardedVideo([this] { m_ends += "+"; }, [this] { m_ends += "-"; });
    }
    [[nodiscard]] bool RunToTheAnimals() {
        return RunUntilEvent("OnNewGameStarted") && Die() && ReachPage(MenuEnums::menu_animal_screen, 30) &&
               RunUntil([] { return !MenuStack::IsTransitioning(); });
    }

    std::string m_ends;
};

TEST_F(AdvertsInTheGameTest, ALongVideoHoldsTheGameAndPaysOnlyAtItsEnd) {
    ServiceSettings::advertCards.Set(true);
    OpenPage(MenuEnums::menu_store_rings);
    const int rings = Rings();
    ASSERT_TRUE(Tap("FreeRings"));
    RunSeconds(8);
    PressBack();
    EXPECT_FALSE(Tap("BackButton"));
    EXPECT_TRUE(Shows(AdvertCard::VideoCard) && Shows("AdvertHarnessOverlay") && StoreUtils::IsStoreBusy());

    ASSERT_TRUE(Tap("Abort") && RunUntil([] { return !Shows(AdvertCard::VideoCard); }));
    EXPECT_FALSE(Shows("AdvertHarnessOverlay")); // closes together with the video
    RunSeconds(2);
    EXPECT_EQ(Rings(), rings);
    ASSERT_TRUE(Tap("FreeRings") && Tap("Finish"));
    RunSeconds(4);
    EXPECT_EQ(Rings(), rings + 2500);
    EXPECT_FALSE(StoreUtils::IsStoreBusy() || Shows("AdvertHarnessOverlay"));
    std::vector<std::string> ids = ValuesOf(SdkReports("PublisherEvent"), "id");
    std::erase_if(ids, [](const std::string& id) { return id != "143" && id != "145"; });
    EXPECT_THAT(ids, ElementsAre("143", "143", "145"));
}

TEST_F(AdvertsInTheGameTest, EveryVideoEndsInExactlyOneCallback) {
    AdvertHarnessOverlay::ActivateRewardedVideo([this] { StartVideo(); }, {}); // the end of this video starts another
    StartVideo(); // fails, because the first video is running
    RunFrames(5);
    EXPECT_EQ(m_ends, "-+");

    // Changed consent restarts the adverts, and the end of the running video is not reported.
    StartVideo();
    EventDispatch::GenerateEvent("LegalAccessRevoked");
    RunSeconds(4.5);
    PressBack();
    EXPECT_EQ(m_ends, "-+");
    RunSeconds(1);
    PressBack();
    EXPECT_EQ(m_ends, "-++");
    StartVideo();
    RunFrames(5);
    EXPECT_EQ(m_ends, "-+++");

    // A video that the publisher never begins can be dismissed after five seconds, also while the game stands still,
    // and although the purchase of an upgrade blocks touches until it ends.
    HoldBackVideos();
    Clock::SetScale(0);
    ScreenBlockController::Instance()->SetBlockingEnabled(true);
    StartVideo();
    PressBack();
    EXPECT_EQ(m_ends, "-+++");
    RunSeconds(4.5);
    SavePicture("advert-time-out");
    EXPECT_TRUE(m_hand.Tap("Dismiss") && RunUntil([this] { return m_ends == "-++++"; }));
}

TEST_F(AdvertsInTheGameTest, TheDaysVideosRunOutUntilMidnight) {
    const auto limit = [](int most) {
        Retune(Tuning().RewardedVideos(), [=](auto& videos) { videos.maxRewardedVideosPerDay = most; });
    };
    const auto allowed = [] { return RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true); };
    limit(0);
    EXPECT_FALSE(allowed());
    limit(3);
    for (int video = 0; video < 3; ++video) {
        EXPECT_TRUE(allowed());
        RewardedVideoStatus::NotifyVideoWatched();
    }
    LoadWith({});
    PassHours(14.9); // until shortly before midnight
    EXPECT_FALSE(allowed());
    PassHours(0.2);
    EXPECT_TRUE(allowed());
    RewardedVideoStatus::NotifyVideoWatched();
    PropertyStore::SaveImmediate();
    EXPECT_EQ(PropertyStore::GetActiveProperties().GetInt("RVStatus_WatchCount"), 1);

    // Load a date in the future, stored while the clock was wrong.
    LoadWith({{"RVStatus_WatchCount", "3"}, {"RVStatus_ResetTime", "1/5/2028 12:00:00 AM"}});
    EXPECT_FALSE(allowed());
    PassHours(24);
    EXPECT_TRUE(allowed());
}

TEST_F(AdvertsInTheGameTest, TheBannerComesAfterARunAndLeavesForStoreRunVideoAndPayment) {
    ServiceSettings::bannerSize.Set({540, 75});
    ServiceSettings::interstitialReady.Set(true);
    ServiceSettings::advertCards.Set(true);
    PassHours(80); // until the starter pack has expired, because its offer hides the button to the store
    BannerVisibilityManager& banner = *ProcessManager::GetSystem<BannerVisibilityManager>();
    EXPECT_FALSE(banner.TryShowBanner(/*ignoreSkip=*/true));

    ASSERT_TRUE(Tap("PlayButton") && RunToTheAnimals());
    RunFrames(3);
    EXPECT_TRUE(HasBanner());
    EXPECT_NEAR(PageEnd(), 75, 0.1);
    ASSERT_TRUE(PassTheAnimals());
    RunSeconds(3);
    SavePicture("advert-banner");
    ASSERT_TRUE(Tap("RemoveAds") && ReachPage(MenuEnums::menu_store_rings));
    RunFrames(3);
    EXPECT_FALSE(HasBanner());
    EXPECT_NEAR(PageEnd(), 0, 0.1);
    PressBack();
    EXPECT_TRUE(HasBanner());

    banner.SkipNextBannerShow();
    RunSeconds(2);
    ASSERT_TRUE(Tap("AgainButton") && RunToTheAnimals());
    RunFrames(3);
    EXPECT_FALSE(HasBanner());

    // The main menu opens behind the interstitial.
    ASSERT_TRUE(PassTheAnimals());
    RunSeconds(3);
    Tap("Confirm"); // closes the reward for a best score
    ASSERT_TRUE(Tap("HomeButton") && ReachMenu());
    RunSeconds(1);
    const MenuEnums page = MenuStack::GetCurrentPageEnum();
    PressBack();
    SavePicture("advert-interstitial");
    ASSERT_TRUE(Tap("Finish"));
    RunSeconds(1);
    EXPECT_EQ(MenuStack::GetCurrentPageEnum(), page);
    EXPECT_THAT(SdkReports("Adverts.ShowInterstitial"), SizeIs(1));

    banner.ApplySkipNextBannerShow();
    ASSERT_TRUE(banner.TryShowBanner(/*ignoreSkip=*/false) && RunUntil(&HasBanner));
    AnswerLocally(ServiceSettings::gameServer() + "user/login", [](const LocalRequest&) {
        return HttpResponse{.code = 200,
                            .body = R"({"AccountId":"local","ServerTime":1799053200,"IsPayingUser":true})"};
    });
    StartRoutine(banner, ProcessManager::GetSystem<VriskServer>()->Login());
    ASSERT_TRUE(RunUntilEvent("OnPaidUserFlagUpdated"));
    EXPECT_FALSE(HasBanner() || Shared<QelboADBannerLogic>().IsShown());
    AdvertHarnessOverlay::ActivateInterstitial(InterstitialType::Standard);
    EXPECT_FALSE(Shows(AdvertCard::InterstitialCard));
    EXPECT_TRUE(QVAdvertisement::Instance().IsRewardedVideoAvailable());
}

TEST_F(AdvertsInTheGameTest, ABannerThatHasNotToldItsHeightHasTheUsualRoom) {
    ProcessManager::GetSystem<BannerVisibilityManager>()->ShowBannerOverlayUI();
    RunFrames(3);
    EXPECT_NEAR(PageEnd(), Screen::Height() / 20.0, 0.5);
}

TEST_F(AdvertsInTheGameTest, TheCrossPromotionComesOnceASessionAndTheAdvertOnTheWayHomeAlways) {
    ServiceSettings::interstitialReady.Set(true);
    PlayerStats::SetStat(PlayerStats::StatNames::NumberOfRuns_Session, 5);
    for (std::size_t run = 1; run <= 2; ++run) {
        OpenPage(MenuEnums::menu_animal_screen);
        EXPECT_THAT(SdkReports("Adverts.ShowInterstitial"), SizeIs(run));
        OpenPage(MenuEnums::menu_main_menu_interstitial);
        EXPECT_THAT(SdkReports("Adverts.ShowInterstitial"), SizeIs(run + 1));
    }
}

TEST_F(AdvertsInTheGameTest, AKindOfAdvertThatTheGameDoesNotKnowIsOff) {
    const ExpectedErrors errors;
    const VriskAdSettings settings;
    EXPECT_TRUE(settings.IsAdFormatEnabled(AdFormatType::Interstitial));
    EXPECT_FALSE(settings.IsAdFormatEnabled(AdFormatType(7)) || settings.IsInterstitialEnabled(InterstitialType(7)));
    const auto& places = Asset::Make<VriskBannerProviderGameData>();
    EXPECT_TRUE(places.IsPlacedAtTheBottom(BannerType::Standard));
    EXPECT_FALSE(places.IsPlacedAtTheBottom(BannerType::MediumRectangle) || places.IsPlacedAtTheBottom(BannerType(7)));
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("ad format type 7"), HasSubstr("interstitial type 7"),
                                            HasSubstr("if 7 type is placed")));
}

TEST_F(AdvertsInTheGameTest, WhatANetworkEarnsIsAttributed) {
    QVAdvertisement::Instance().GetAdCallback().FireOnImpressionSuccess("net", 0.25, "EUR");
    EXPECT_THAT(ValuesOf(SdkReports("Attribution.AdRevenue"), "revenue"), ElementsAre("0.25"));
}

}
