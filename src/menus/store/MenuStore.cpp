#include "menus/store/MenuStore.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/ScrollView.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "progress/analytics/AppsFlyerAnalyticsCollector.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(MenuStore);

void MenuStore::AfterShow(const std::any&) {
    TopRingBarOverlay::Instance()->SetStoreButtonsEnabled(false);
    AppsFlyerAnalyticsCollector::SetAdPosition(AppsFlyerAnalyticsCollector::AdPosition::Store);

    BannerVisibilityManager& banner = *ProcessManager::GetSystem<BannerVisibilityManager>();
    m_bannerAdWasShowing = banner.IsBannerOverlayShown();
    if (m_bannerAdWasShowing) banner.TryHideBanner();
}

void MenuStore::AfterHide() {
    m_scrollRect->SetPosition(Axis::Vertical, 1);
    // At the end of the program, the manager may be destroyed before this page.
    const Ref<BannerVisibilityManager> banner = ProcessManager::GetSystemSafe<BannerVisibilityManager>();
    if (m_bannerAdWasShowing && banner) banner->TryShowBanner(/*ignoreSkip=*/false);
    if (ShouldShowStoreButton()) TopRingBarOverlay::Instance()->SetStoreButtonsEnabled(true);
}

bool MenuStore::ShouldShowStoreButton() { return MenuStack::Instance().NextPage() != MenuEnums::menu_store_rings; }
