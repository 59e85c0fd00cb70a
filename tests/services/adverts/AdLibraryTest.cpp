#include "services/adverts/AdLibraryTest.h"
#include "core/time/Version.h"
#include "services/adverts/providers/Utility.h"
#include "services/adverts/stub/StubAdMediator.h"
#include "services/adverts/stub/StubFormatProviders.h"
#include "services/platform/ServiceSettings.h"

using namespace Quovell::Advertisement;
using namespace testing;

namespace {

using engine::Ref;

TEST_F(AdLibraryTest, HandsOutWhatTheSettingsAllowAndOnlyWhileInitialised) {
    std::vector<bool> answers;
    const auto note = [&](auto provider) { answers.push_back(bool(provider)); };
    StartRoutine(m_owner, Adverts().GetEnabledRewardedVideoProvider(note));
    StartRoutine(m_owner, Adverts().GetEnabledInterstitialProvider(InterstitialType::Standard, note));
    StartRoutine(m_owner, Adverts().GetEnabledBannerProvider(note));
    m_settings->Allow(Banner, false);
    Adverts().Initialise();
    EXPECT_FALSE(Adverts().IsRewardedVideoAvailable());
    EXPECT_THAT(answers, IsEmpty());
    RunFrames(3);
    EXPECT_THAT(answers, ElementsAre(true, false, false));
    m_settings->Allow(Banner, true);
    EXPECT_TRUE(Adverts().GetEnabledBannerProvider());

    // A change of consent starts the advert system again. The second change comes while it is still starting.
    for (int change = 0; change < 2; ++change) m_settings->OnConsentUpdated.Invoke();
    EXPECT_FALSE(Adverts().IsInitialised());
    RunFrames(2);
    EXPECT_TRUE(Adverts().IsRewardedVideoAvailable());
    EXPECT_EQ(m_settings->OnConsentUpdated.GetInvocationListCount(), 1);

    const ExpectedErrors errors;
    Adverts().Initialise();
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("[Advertisement] Advertisement is already initialised.")));
    ProcessManager::ProcessSystemAction(SystemAction::AppShutdown);
    EXPECT_FALSE(Adverts().GetEnabledBannerProvider());
    EXPECT_THAT(HeardIn(4), IsEmpty());
}

TEST_F(AdLibraryTest, AVideoReportsItsRewardAloneAndNothingOnceVideosAreOff) {
    Initialise();
    for (const auto answer : {ServiceSettings::VideoAnswer::Watched, ServiceSettings::VideoAnswer::Aborted}) {
        ServiceSettings::rewardedAnswer.Set(answer);
        Adverts().GetEnabledRewardedVideoProvider()->Show("");
        RunFrames(3);
    }
    EXPECT_THAT(Heard(), ElementsAre("paid", "unpaid"));

    Adverts().GetEnabledRewardedVideoProvider()->Show("");
    m_settings->Allow(RewardedVideo, false);
    EXPECT_THAT(HeardIn(0.1), IsEmpty());
}

TEST_F(AdLibraryTest, ARewardWaitsUntilItsVideoHasGone) {
    struct Video : RewardedVideoProvider {
        explicit Video(const AdProviderSetup& setup) : RewardedVideoProvider(setup) {}
        bool InternalIsAvailable() const override { return true; }
        void InternalShow(std::string_view) override {}
    };
    const AdProviderSetup setup{Context(*Adverts().GetAdConfiguration())};
    Video video(setup);
    video.Enable();
    video.Shown();
    video.ReceivedReward(true);
    EXPECT_TRUE(video.IsRewardReceived());
    EXPECT_THAT(Heard(), ElementsAre("shown RewardedVideo"));
    video.Hidden();
    EXPECT_THAT(Heard(), ElementsAre("hidden RewardedVideo", "paid"));
}

TEST_F(AdLibraryTest, TheStubReportsItsLoadsAndThenRests) {
    Initialise();
    EXPECT_THAT(HeardIn(1.9), IsEmpty());
    const char* revenue = "revenue Banner 0.1 banner_stub banner_network_stub";
    EXPECT_THAT(HeardIn(1), ElementsAre("loaded Banner", revenue, "loaded Banner", revenue));
    EXPECT_THAT(HeardIn(0.2), ElementsAre("loaded RewardedVideo"));
    EXPECT_THAT(HeardIn(40), IsEmpty());
}

TEST_F(AdLibraryTest, TheStubsPlayANetworkForWhoCallsTheirHooks) {
    struct Video : StubRewardedVideoProvider {
        using StubRewardedVideoProvider::InternalIsAvailable, StubRewardedVideoProvider::InternalShow;
        using StubRewardedVideoProvider::StubRewardedVideoProvider;
    };
    struct Strip : StubBannerProvider {
        using StubBannerProvider::InternalHide, StubBannerProvider::InternalShow;
        using StubBannerProvider::StubBannerProvider;
    };
    const AdProviderSetup setup{Context(*Adverts().GetAdConfiguration())};
    Video video(setup);
    video.Enable();
    HeardIn(3.1);
    video.InternalShow("");
    EXPECT_THAT(HeardIn(1.7), ElementsAre("shown RewardedVideo", StartsWith("revenue RewardedVideo 0.3"),
                                          "hidden RewardedVideo", "paid"));
    EXPECT_FALSE(video.InternalIsAvailable());
    EXPECT_THAT(HeardIn(3), ElementsAre("loaded RewardedVideo"));

    Strip banner(setup);
    banner.Enable();
    HeardIn(2.1);
    banner.InternalShow(BannerType::Standard);
    HeardIn(20);
    banner.InternalHide(BannerType::Standard);
    EXPECT_THAT(HeardIn(60), ElementsAre("hidden Banner"));
    banner.InternalShow(BannerType::Standard); // the next banner is due in 10 seconds, and takes 2 to load
    EXPECT_THAT(HeardIn(11.5), ElementsAre("shown Banner", "loaded Banner", StartsWith("revenue")));
    EXPECT_THAT(HeardIn(1), ElementsAre("loaded Banner", StartsWith("revenue")));

    StubInterstitialProvider interstitial(setup);
    interstitial.Load(InterstitialType::Standard);
    interstitial.Show(InterstitialType::Standard);
    EXPECT_THAT(HeardIn(0.1), IsEmpty());
    ServiceSettings::interstitialReady.Set(true);
    interstitial.Show(InterstitialType::Standard);
    EXPECT_THAT(HeardIn(2), ElementsAre("clicked Interstitial"));
}

TEST_F(AdLibraryTest, AProviderThatTellsItsInterstitialsApartIsHeardTwice) {
    struct Typed : StubInterstitialProvider, IInterstitialProviderController {
        using StubInterstitialProvider::InternalLoad, StubInterstitialProvider::InternalShow;
        using StubInterstitialProvider::StubInterstitialProvider;
        using Text = std::string_view;
        using Kind = InterstitialType;
#pragma clang diagnostic ignored "-Woverloaded-virtual"
        void Shown(Kind type) override { Hub().FireOnShown(Provider(), Interstitial, type); }
        void Hidden(Kind type) override { Hub().FireOnHidden(Provider(), Interstitial, type); }
        void Loaded(Kind type, Text net) override { Hub().FireOnLoaded({{}, Interstitial, std::string(net), type}); }
        void Revenue(Kind type, double sum, Text precision, Text net) override {
            Hub().FireOnRevenue(Provider(), Interstitial, type, sum, precision, net);
        }
        void LoadFailed(Kind type, Text code, Text reason) override {
            Hub().FireOnLoadFailed(Provider(), Interstitial, type, code, reason);
        }
        void Clicked(Kind type) override { Hub().FireOnClicked(Provider(), Interstitial, type); }
        void Error(Kind type, Text code, Text reason) override {
            Hub().FireOnError(Provider(), Interstitial, type, code, reason);
        }
    };
    AdCallback& hub = Adverts().GetAdCallback();
    for (auto* event : {&hub.OnInterstitialTypeLoaded, &hub.OnInterstitialTypeShown, &hub.OnInterstitialTypeHidden,
                        &hub.OnInterstitialTypeClicked})
        event->Add(m_owner, [this](auto, auto, InterstitialType type) { m_heard.emplace_back(NameOf(type)); });
    for (auto* event : {&hub.OnInterstitialTypeLoadFailed, &hub.OnInterstitialTypeError})
        event->Add(m_owner, [this](auto, auto, InterstitialType type, auto code, auto reason) {
            m_heard.push_back(fmt::format("{} {} {}", NameOf(type), code, reason));
        });
    const AdProviderSetup setup{Context(*Adverts().GetAdConfiguration())};
    Typed provider(setup);
    provider.InternalLoad(InterstitialType::CrossPromotion);
    provider.InternalShow(InterstitialType::CrossPromotion);
    EXPECT_THAT(HeardIn(1.2),
                ElementsAre("loaded Interstitial", "CrossPromotion", "shown Interstitial", "CrossPromotion",
                            StartsWith("revenue Interstitial 0.2"), "hidden Interstitial", "CrossPromotion"));

    IInterstitialProviderController& network = provider;
    network.Clicked(InterstitialType::Standard);
    network.LoadFailed(InterstitialType::Standard, "3", "no fill");
    network.Error(InterstitialType::CrossPromotion, "7", "lost");
    EXPECT_THAT(Heard(), ElementsAre("clicked Interstitial", "Standard", "failed Interstitial 3 no fill",
                                     "Standard 3 no fill", "error Interstitial 7 lost", "CrossPromotion 7 lost"));
}

TEST_F(AdLibraryTest, AMediatorStartsBetweenItsNetworksAndStopsAtAFormatThatItLacks) {
    static std::vector<std::string> steps;
    static constexpr std::array types{MediatedAdNetworkType(7), MediatedAdNetworkType(8)};
    struct Net : StubMediatedAdNetwork {
        using StubMediatedAdNetwork::StubMediatedAdNetwork;
        Routine InternalPreAdMediatorInitialisation() override { co_return steps.push_back("before"); }
        Routine InternalInitialise() override { co_return steps.push_back("after " + LogPrefix()); }
        void InternalDeinitialise() override { steps.push_back("down"); }
    };
    struct Mediator : AdMediator {
        explicit Mediator(const AdProviderContext& context)
            : AdMediator(context, {{RewardedVideo, &Format<StubRewardedVideoProvider>}}, {{types[1], &Network<Net>}}) {}
        Routine InternalAdMediatorInitialise(PreConfig) override { co_return steps.push_back("own"); }
    };
    struct WithNetworks : StubAdConfiguration {
        std::vector<const PlatformAdProviderConfiguration*> PlatformAdProviderConfigurations() const override {
            return {&platform};
        }
        StubPlatformAdConfiguration platform{11, types};
    } withNetworks;
    AdConfiguration& configuration = Configuration({{AdProviderType::Stub, {RewardedVideo, Banner, RewardedVideo}}});
    Fill(configuration, "adProviderConfigurations", std::vector<Ref<AdProviderConfiguration>>{withNetworks});
    steps.clear();

    const ExpectedErrors errors;
    Mediator mediator(Context(configuration));
    for (int call = 0; call < 2; ++call) StartRoutine(m_owner, mediator.Initialise(std::make_shared<StubPreConfig>()));
    EXPECT_TRUE(mediator.GetAdFormatProviderHandler(RewardedVideo)->IsEnabled());
    EXPECT_FALSE(mediator.GetAdFormatProviderHandler(Banner));
    mediator.Deinitialise();
    EXPECT_FALSE(mediator.GetAdFormatProviderHandler(RewardedVideo)->IsEnabled());
    EXPECT_THAT(steps, ElementsAre("before", "own", "after [Stub] [8]", "down"));
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("[Stub] This ad provider does not implement"),
                                            HasSubstr("still initialising"), HasSubstr("no ad format provider")));
}

TEST_F(AdLibraryTest, WhatTheConfigurationLacksIsLogged) {
    const std::array types{MediatedAdNetworkType(7)};
    const StubPlatformAdConfiguration platform(8, types);
    const AdProviderSetup setup{Context(*Adverts().GetAdConfiguration())};
    const StubBannerProvider banner(setup);
    QVAdvertisement without(std::make_unique<Settings>(), Configuration({}));
    EXPECT_TRUE(Adverts().GetAdConfiguration()->IsOnlyStub());
    EXPECT_TRUE(platform.GetMediatedAdNetworkConfiguration(types[0]));
    EXPECT_EQ(banner.TryGetBannerTypeName(BannerType::MediumRectangle), "MediumRectangle");

    const ExpectedErrors errors;
    EXPECT_FALSE(platform.GetMediatedAdNetworkConfiguration(MediatedAdNetworkType(8)));
    EXPECT_FALSE(Asset::Make<StubAdConfiguration>().GetPlatformAdProviderConfiguration(2));
    EXPECT_FALSE(banner.TryGetBannerTypeName(BannerType(7)));
    ProcessManager::ProcessSystemAction(without, SystemAction::AppInitialise);
    EXPECT_THAT(errors.Texts(),
                ElementsAre(HasSubstr("[Stub] [iOS] No mediated ad network"),
                            HasSubstr("PlatformAdMediatorConfiguration set for runtime platform 2."),
                            HasSubstr("[Stub] [Banner] No name set for 7 type."), HasSubstr("no ad providers set")));
}

TEST(AdUtility, AnswersForANetworksAdapter) {
    EXPECT_EQ(Utility::AdapterToSDKVersion(Version("4.02.1.0")), "4.2.1");
    EXPECT_EQ(Utility::AdapterToSDKVersion(Version("4")), "");
    EXPECT_TRUE(Utility::ContainsCaseInsensitive("No Fill", "fill"));
    using enum BannerType;
    EXPECT_THAT(Utility::GetAdTypes<BannerType>({{MediumRectangle, "a"}}, {{Standard, "b"}, {MediumRectangle, "c"}}),
                ElementsAre(MediumRectangle, Standard));
}

}
