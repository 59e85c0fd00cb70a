/*
 * Stands in for the publisher's SDK: calls are recorded through ServiceCalls, and ServiceSettings
 * supplies the answers. A full-screen advert starts in Begin and ends in Report, which is reached
 * either from an AdvertCard or through End. The banner instead keeps one shown flag and reports
 * its size on each change.
 */
#include "services/adverts/sdk/PublisherAdverts.h"
#include "engine/device/Window.h"
#include "engine/text/Numbers.h"
#include "services/adverts/sdk/AdvertCard.h"
#include "services/adverts/sdk/BannerStrip.h"
#include "services/platform/ServiceCalls.h"
#include "services/platform/ServiceSettings.h"

void PublisherAdverts::StartFetching(const Fetching& fetching) {
    ServiceCalls::Record("Adverts.StartFetching",
                         {{"banner", ToText(fetching.banner)},
                          {"interstitial", ToText(fetching.interstitial)},
                          {"rewardedVideo", ToText(fetching.rewardedVideo)},
                          {"waitSeconds", ToText(fetching.waitSeconds)},
                          {"bannerOn", ToText(fetching.bannerOn)},
                          {"bannerSize", fmt::format("{}x{}", fetching.bannerWidth, fetching.bannerHeight)}});
}

bool FullScreenAdLogic::Begin(std::string_view call, std::string_view card, bool wantsCard) {
    ServiceCalls::Record(call);
    m_isShowing = true;
    // A card needs a visible window or the advertCards setting. Present comes last, so no card
    // opens if the earlier conditions fail.
    return wantsCard && (Window::Shown() || ServiceSettings::advertCards()) &&
           AdvertCard::Present(card, Bind<&FullScreenAdLogic::Report>(this));
}

void FullScreenAdLogic::End(bool finished) { ServiceCalls::Answer(Bind<&FullScreenAdLogic::Report>(this), finished); }

void FullScreenAdLogic::Report(bool finished) {
    // Cleared before the callback runs, so the callback already sees that the advert is over and
    // may start another.
    m_isShowing = false;
    const Result result = OnAdFinshResult; // copied, because the callback may clear OnAdFinshResult
    result(finished, finished ? "finished" : "aborted");
}

bool QelboADRewardLogic::IsADReady() const { return ServiceSettings::rewardedReady(); }

void QelboADRewardLogic::ShowAd() {
    using enum ServiceSettings::VideoAnswer;
    const ServiceSettings::VideoAnswer answer = ServiceSettings::rewardedAnswer();
    // Only Ask wants a card. If Ask gets none, the video counts as finished, because only Aborted
    // gives false here.
    if (!Begin("Adverts.ShowVideo", AdvertCard::VideoCard, answer == Ask)) End(answer != Aborted);
}

// Not ready while one is showing, so a caller that checks this first can't start a second on top.
bool QelboADInterstitialLogic::IsADReady() const { return ServiceSettings::interstitialReady() && !IsShowing(); }

void QelboADInterstitialLogic::ShowAd() {
    if (!Begin("Adverts.ShowInterstitial", AdvertCard::InterstitialCard, /*wantsCard=*/true)) End(/*finished=*/true);
}

void QelboADBannerLogic::SetBannerLocation(AdLocation location) {
    ServiceCalls::Record("Adverts.SetBannerLocation", {{"location", ToText(location)}});
}

void QelboADBannerLogic::SetAdEnable(bool enabled) {
    const Vector2 offered = ServiceSettings::bannerSize();
    // An offered size below 1 in either direction means no banner: 320x0 stays hidden even when
    // enabled.
    const bool shows = enabled && offered.x >= 1 && offered.y >= 1;
    // Without a change there is no new size report, so repeated calls are harmless to listeners.
    if (shows == m_isShown) return;
    m_isShown = shows;
    const Vector2 size = shows ? offered : Vector2(0);
    BannerStrip::SetPixelSize(size);
    ServiceCalls::Answer(OnBannerSize, int(size.x), int(size.y));
}
