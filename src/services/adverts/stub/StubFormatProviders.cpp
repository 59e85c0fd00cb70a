#include "services/adverts/stub/StubFormatProviders.h"
#include "core/routines/QVCoroutine.h"

namespace Quovell::Advertisement {

namespace {

constexpr std::string_view network = "stub";
constexpr double showStep = 0.5;

}

void StubRewardedVideoProvider::StartLoading() {
    StopRoutine(m_loading);
    m_loading = QVCoroutine::Start(EmulateLoad());
}

Routine StubRewardedVideoProvider::EmulateLoad() {
    co_await Seconds(WaitRewardedVideoAvailableSeconds);
    m_isAvailable = true;
    Loaded(network);
}

void StubRewardedVideoProvider::InternalDisable() {
    StopRoutine(m_loading);
    StopRoutine(m_showing);
    m_isAvailable = false;
}

void StubRewardedVideoProvider::InternalShow(std::string_view) {
    m_isAvailable = false;
    StopRoutine(m_showing);
    m_showing = QVCoroutine::Start(EmulateShow());
}

Routine StubRewardedVideoProvider::EmulateShow() {
    co_await NextFrame();
    Shown();
    co_await Seconds(showStep);
    Revenue(0.3, "rewarded_video_stub", "rewarded_video_network_stub");
    co_await Seconds(showStep);
    Hidden();
    co_await Seconds(showStep);
    ReceivedReward(true);
    StartLoading();
}

void StubBannerProvider::InternalEnable() {
    for (const BannerType type : BannerTypes()) KeepLoaded(type);
}

void StubBannerProvider::InternalDisable() {
    BannerProvider::InternalDisable();
    for (Banner& banner : m_banners) SafeStopCoroutine(banner.emulation);
}

void StubBannerProvider::InternalShow(BannerType type) {
    Of(type).isShown = true;
    Shown();
    KeepLoaded(type);
}

void StubBannerProvider::InternalHide(BannerType type) {
    Banner& banner = Of(type);
    if (banner.isLoaded) SafeStopCoroutine(banner.emulation);
    banner.isShown = false;
    Hidden();
}

void StubBannerProvider::KeepLoaded(BannerType type) {
    if (!Of(type).emulation) Of(type).emulation = QVCoroutine::Start(EmulateLoadAndRefresh(type));
}

// Simulates that the banner is loaded, and loaded again each time it has been on the screen for RefreshSeconds.
Routine StubBannerProvider::EmulateLoadAndRefresh(BannerType type) {
    for (Banner& banner = Of(type);; banner.isLoaded = false) {
        if (!banner.isLoaded) co_await Seconds(LoadTimeSeconds);
        banner.isLoaded = true;
        Loaded(network);
        Revenue(0.1, "banner_stub", "banner_network_stub");
        if (!banner.isShown) co_return;

        if (banner.refreshLeftSeconds <= 0) banner.refreshLeftSeconds += RefreshSeconds;
        while (banner.refreshLeftSeconds > 0) {
            banner.refreshLeftSeconds -= Clock::UnscaledFrameTime();
            co_await NextFrame();
        }
    }
}

void StubInterstitialProvider::InternalLoad(InterstitialType type) {
    m_isLoaded.at(int(type)) = true;
    if (IInterstitialProviderController* controller = TypeController()) controller->Loaded(type, network);
}

void StubInterstitialProvider::InternalShow(InterstitialType type) {
    m_isLoaded.at(int(type)) = false;
    StopRoutine(m_showing[int(type)]);
    m_showing[int(type)] = QVCoroutine::Start(EmulateShow(type));
}

Routine StubInterstitialProvider::EmulateShow(InterstitialType type) {
    IInterstitialProviderController* controller = TypeController();
    if (!controller) co_return;
    co_await NextFrame();
    controller->Shown(type);
    co_await Seconds(showStep);
    controller->Revenue(type, 0.2, "interstitial_stub", "interstitial_network_stub");
    co_await Seconds(showStep);
    controller->Hidden(type);
}

}
