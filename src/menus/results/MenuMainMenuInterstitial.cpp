#include "menus/results/MenuMainMenuInterstitial.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "menus/triggers/MenuTriggers.h"
#include "run/revive/Revives.h"
#include "services/adverts/AdvertHarnessOverlay.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/loading/ZoneTransitionOverlay.h"

REGISTER_TYPE(MenuMainMenuInterstitial);

namespace {

constexpr InterstitialType advert = InterstitialType::Standard;

}

void MenuMainMenuInterstitial::OnStart() {
    using Self = MenuMainMenuInterstitial;
    MenuRoot::OnStart();
    EventDispatch::RegisterInterest("UpdateAdDoubleRings", this, &Self::SkipNextInterstitial);
    EventDispatch::RegisterInterest("TutorialComplete", this, &Self::SkipNextInterstitial);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &Self::Event_OnNewGameStarted);
}

// Loads an advert now, so that it is ready when the run ends.
void MenuMainMenuInterstitial::Event_OnNewGameStarted() {
    const auto provider = QVAdvertisement::Instance().GetEnabledInterstitialProvider(advert);
    if (provider && !provider->IsLoaded(advert)) provider->Load(advert);
}

// Shows an advert, unless the player has just watched a video or finished the tutorial.
void MenuMainMenuInterstitial::AfterShow(const std::any&) {
    if (std::exchange(m_skipInterstitial, false) || Revives::OfRun().VideoReviveUsed()) return MoveToNextPage();

    const auto provider = QVAdvertisement::Instance().GetEnabledInterstitialProvider(advert);
    if (provider && provider->IsLoaded(advert))
        GameAnalyticsCollector::AdOpportunityEvent(AdFormatType::Interstitial, "", "");
    AdvertHarnessOverlay::ActivateInterstitial(advert, Bind<&MenuMainMenuInterstitial::MoveToNextPage>(this));
}

Routine MenuMainMenuInterstitial::GoHome() {
    co_await NextFrame(); // in this frame, the MenuStack is still opening this page
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    co_await Until([] { return !MenuTriggers::Instance()->TrackResetInProgress(); });

    EventDispatch::GenerateEvent("OnGameOverMainMenuTransitionStart");
    ZoneTransitionOverlay::TransitionOut();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    AppModes::GameOverScreenToHome();
    EventDispatch::GenerateEvent("GameOverFlowEnd");
}
