#include "services/adverts/AdLibraryTest.h"
#include "common/events/EventDispatch.h"
#include "services/adverts/stub/StubAdMediator.h"
#include "services/platform/ServiceCalls.h"
#include "spare/services/adverts/native/AdListeners.h"
#include "spare/services/adverts/offerwall/OfferRegion.h"
#include "spare/services/adverts/providers/ReloadTimer.h"

using namespace Quovell::Advertisement;
using namespace testing;

namespace {

using engine::Ref;

TEST_F(AdLibraryTest, ANetworksMessagesReachTheHubOrAreDropped) {
    Initialise();
    EXPECT_FALSE((AdListener::Create<AdProviderListener, RewardedVideoProviderListener>()));
    ASSERT_TRUE(AdListener::Create<AdProviderListener>());
    AdListener::Create<AdProviderListener, RewardedVideoProviderListener>()->Setup(
        Adverts().GetEnabledRewardedVideoProvider().As<IAdFormatProviderController>());
    const struct {
        const char *operation, *text, *heard;
    } cases[] = {
        {"OnShown", "", "shown RewardedVideo"},
        {"OnHidden", "", "hidden RewardedVideo"},
        {"OnRevenue", " 1,000.25 |exact|net", "revenue RewardedVideo 1000.25 exact net"},
        {"OnRevenue", "0.2|net", nullptr},
        {"OnRevenue", "NaN|exact|net", nullptr},
        {"OnLoadFailed", "7|", "failed RewardedVideo 7 "},
        {"OnError", "7|a|b", nullptr},
        {"OnError", "7|a", "error RewardedVideo 7 a"},
        {"OnClicked", "", "clicked RewardedVideo"},
        {"OnLoaded", " ", "loaded RewardedVideo"},
        {"OnReceivedReward", " TRUE", "paid"},
    };
    for (const auto& [operation, text, heard] : cases) {
        ServiceCalls::Send("RewardedVideoProviderListener", operation, text);
        RunFrames(1);
        EXPECT_EQ(Heard(), heard ? std::vector<std::string>{heard} : std::vector<std::string>()) << text;
    }

    const ExpectedErrors errors;
    ServiceCalls::Send("RewardedVideoProviderListener", "OnReceivedReward", "1");
    ServiceCalls::Send("AdProviderListener", "OnImpressionSuccess", "1|net|EUR");
    EXPECT_THAT(HeardIn(0.05), IsEmpty());
    StubAdMediator network(Context(*Adverts().GetAdConfiguration()));
    Scene::FindFirst<AdProviderListener>()->Setup(network);
    Adverts().GetAdCallback().OnImpressionSuccess.Add(m_owner, [this](auto name, double earned, auto currency) {
        m_heard.push_back(fmt::format("{} {} {}", name, earned, currency));
    });
    ServiceCalls::Send("AdProviderListener", "OnInitialisationFinished", "");
    ServiceCalls::Send("AdProviderListener", "OnImpressionSuccess", "1|net|EUR");
    EXPECT_THAT(HeardIn(0.05), ElementsAre("net 1 EUR"));
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("[Stub] [RewardedVideo] The isSuccessString 1"),
                                            HasSubstr("doesn't have an ad controller set")));
    AdListener::Destroy<AdProviderListener>();
    RunFrames(1);
    EXPECT_EQ(Adverts().AdvertisementTransform().ChildCount(), 0);
}

TEST_F(AdLibraryTest, ReloadsBackOffWhenEachLoadFailsAtOnce) {
    ReloadTimer timer(0.5f);
    std::vector<long> seconds;
    timer.Load.Add(m_owner, [&] {
        seconds.push_back(std::lround(Clock::Time()));
        if (seconds.size() <= 6) timer.Reload(/*success=*/seconds.size() == 6);
        else if (seconds.size() == 7) timer.Reload(false);
    });
    timer.Enable();
    RunSeconds(100);
    EXPECT_THAT(seconds, ElementsAre(2, 6, 14, 30, 62, 94, 94, 94));
    timer.Reload(false);
    timer.Disable();
    RunSeconds(3);
    EXPECT_THAT(seconds, SizeIs(8));
}

TEST_F(AdLibraryTest, OffersAreInPlaceInTheMenusAlone) {
    using enum OfferRegion_AppOpen::State;
    const auto& region = Make<OfferRegion_AppOpen>();
    RunFrames(1);
    EventDispatch::GenerateEvent("StartGameState", AppMode::Game);
    EXPECT_EQ(region.GetState(), OfferRegion_AppOpen::State());
    EventDispatch::GenerateEvent("StartGameState", AppMode::Menu);
    EXPECT_EQ(region.GetState(), Active | Valid | Initialised);
    EventDispatch::GenerateEvent("OnNewGameAboutToStart");
    EXPECT_EQ(region.GetState(), Active | Initialised);
    EventDispatch::GenerateEvent("OnGameFinished");
    EXPECT_TRUE(HasFlag(region.GetState(), Valid));
}

}
