#include "services/adverts/BannerVisibilityManager.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "core/platform/QVCore.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Screen.h"
#include "services/adverts/OverlayBanner.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/adverts/VriskAdSettings.h"
#include "services/adverts/providers/Utility.h"
#include "services/adverts/sdk/PublisherAdverts.h"
#include "services/tuning/PlayerFacts.h"
#include "shell/stacks/OverlaySystem.h"

namespace {

constexpr BannerType bannerType = BannerType::Standard;

Ref<IBannerProvider> Provider() { return QVAdvertisement::Instance().GetEnabledBannerProvider(); }

}

BannerVisibilityManager::BannerVisibilityManager(bool skipBannerShow, float bottomSafeAreaPercentage,
                                                 bool isAdBannerStub)
    : m_bottomSafeAreaPercentage(bottomSafeAreaPercentage), m_isAdBannerStub(isAdBannerStub),
      m_skipBannerShow(skipBannerShow) {
    using Self = BannerVisibilityManager;
    ProcessManager::SubscribeToAction(this, SystemAction::Initialise, Bind<&Self::Initialise>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&Self::Shutdown>(this));
    Shared<QelboADBannerLogic>().OnBannerSize = Bind<&Self::OnBannerSize>(this);
}

void BannerVisibilityManager::Initialise() {
    EventDispatch::RegisterInterest("OnPaidUserFlagUpdated", this,
                                    &BannerVisibilityManager::Event_OnPaidUserFlagUpdated);
}

void BannerVisibilityManager::Shutdown() {
    EventDispatch::UnregisterAllInterest(this);
    Shared<QelboADBannerLogic>().OnBannerSize = {};
}

void BannerVisibilityManager::Event_OnPaidUserFlagUpdated(bool) {
    if (VriskAdSettings::IsPaidUser() && QVAdvertisement::Instance().IsInitialised()) TryHideBanner();
}

bool BannerVisibilityManager::CanShowBanner(bool ignoreSkip) const {
    return PlayerFacts::Get().runsInSession() >= 1 && PlayerFacts::Get().allowsNormalGameplay() &&
           (ignoreSkip || !m_skipBannerShow) && !VriskAdSettings::IsPaidUser();
}

bool BannerVisibilityManager::TryShowBanner(bool ignoreSkip) {
    const Ref<IBannerProvider> provider = Provider();
    if (!provider || !CanShowBanner(ignoreSkip)) return false;
    provider->Show(bannerType);
    return true;
}

bool BannerVisibilityManager::TryHideBanner() {
    QVOutput::Log("QZ--TryHideBanner");
    const Ref<IBannerProvider> provider = Provider();
    if (provider && !provider->IsShown(bannerType)) return false;
    if (provider) provider->Hide(bannerType);
    HideBannerOverlayUI();
    return bool(provider);
}

int BannerVisibilityManager::GetBottomHeightInPixels(int bannerHeight) const {
    if (bannerHeight == 0) {
        const std::optional size = Quovell::Advertisement::Utility::TryGetBannerSize("", bannerType);
        if (!size) {
            QVOutput::LogError("Couldn't get the size for banner.");
            return NoBottomHeightInPixels;
        }
        bannerHeight = QVCore::GetPixelsFromNativeUnitDistance(size->height);
    }
    const float unsafeBand = Screen::Height() - Screen::SafeArea().YMax();
    return int(std::nearbyint(unsafeBand * m_bottomSafeAreaPercentage)) + bannerHeight;
}

bool BannerVisibilityManager::IsBannerOverlayShown() const { return OverlaySystem::Instance().IsOpen(OverlayBannerID); }

void BannerVisibilityManager::OnBannerSize(int width, int height) {
    if (width == 0 && height == 0) HideBannerOverlayUI();
    else ShowBannerOverlayUI(height);
}

void BannerVisibilityManager::ShowBannerOverlayUI(int bannerHeight) {
    if (IsBannerOverlayShown()) return;
    const int height = GetBottomHeightInPixels(bannerHeight);
    OnCanvasBoundsChanged(GetBannerNewOffset(height));
    OverlaySystem::Instance().ShowOverlay(OverlayBannerID, OverlayBannerParameters{height});
}

void BannerVisibilityManager::HideBannerOverlayUI() {
    if (!IsBannerOverlayShown()) return;
    OnRestoreInitialCanvasBounds();
    OverlaySystem::Instance().HideOverlay(OverlayBannerID);
}
