#include "services/adverts/AdvertHarnessOverlay.h"
#include "common/Quitting.h"
#include "common/ui/buttons/QVButton.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "services/adverts/AdHelper.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/adverts/VriskAdSettings.h"
#include "services/adverts/sdk/PublisherAdverts.h"
#include "services/platform/PublisherSdk.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/OverlaySystem.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(AdvertHarnessOverlay);

namespace {

void Run(const AdvertHarnessOverlay::Ending& ending) {
    if (ending) ending();
}

// The button that started the advert may have blocked touches, either for five seconds or until the purchase ends.
void AllowTouches() {
    if (ScreenBlockController::NotNull()) ScreenBlockController::Instance()->Lift();
}

}

void AdvertHarnessOverlay::OnCreate() {
    OverlayRoot::OnCreate();
    s_instance = this;
    Quitting::RegisterForApplicationQuit(Bind<&AdvertHarnessOverlay::Deactivate>(this));
    StartRoutine(ListenToAdverts());
}

Routine AdvertHarnessOverlay::ListenToAdverts() {
    co_await QVAdvertisement::WaitUntilInitialised();
    AdCallback& hub = QVAdvertisement::Instance().GetAdCallback();
    hub.OnShown.Add(Bind<&AdvertHarnessOverlay::OnAdShown>(this));
    hub.OnHidden.Add(Bind<&AdvertHarnessOverlay::OnAdHidden>(this));
    hub.OnReceivedReward.Add(Bind<&AdvertHarnessOverlay::OnReceivedReward>(this));
    if (PublisherSdk::IsLoginCompleted())
        PublisherAdverts::StartFetching({.waitSeconds = 2, .bannerWidth = 1024, .bannerHeight = 200});
}

bool AdvertHarnessOverlay::ActivateInterstitial(InterstitialType type, Ending onEnd) {
    if (!s_instance || s_instance->m_adFormatType || VriskAdSettings::IsPaidUser()) {
        Run(onEnd);
        return false;
    }
    s_instance->m_interstitialCallback = std::move(onEnd);
    return s_instance->StartInterstitial(type);
}

bool AdvertHarnessOverlay::StartInterstitial(InterstitialType type) {
    QelboADInterstitialLogic& publisher = Shared<QelboADInterstitialLogic>();
    const bool publisherShows = publisher.IsADReady();
    if (publisherShows) {
        publisher.OnAdFinshResult = Bind<&AdvertHarnessOverlay::OnPublisherInterstitialClosed>(this);
        publisher.ShowAd();
    }
    const Ref<IInterstitialProvider> provider = QVAdvertisement::Instance().GetEnabledInterstitialProvider(type);
    if (!provider || !provider->IsLoaded(type)) {
        EndInterstitial();
        return publisherShows;
    }
    Activate(AdFormatType::Interstitial);
    provider->Show(type);
    return true;
}

void AdvertHarnessOverlay::EndInterstitial() {
    if (m_adFormatType == AdFormatType::Interstitial) Deactivate();
    Run(std::exchange(m_interstitialCallback, {}));
}

void AdvertHarnessOverlay::ActivateRewardedVideo(Ending onSuccess, Ending onFailure) {
    const Ref<IRewardedVideoProvider> provider = QVAdvertisement::Instance().GetEnabledRewardedVideoProvider();
    if (!s_instance || s_instance->m_adFormatType || !provider || !provider->IsAvailable()) return Run(onFailure);
    s_instance->m_successRewardedVideoCallback = std::move(onSuccess);
    s_instance->m_failRewardedVideoCallback = std::move(onFailure);
    s_instance->Activate(AdFormatType::RewardedVideo);
    provider->Show("");
}

// Calls the callback for success or for failure. Clears both callbacks before the call, because the called function may
// start another video and set new callbacks.
void AdvertHarnessOverlay::EndVideo(bool watched) {
    if (m_adFormatType != AdFormatType::RewardedVideo) return;
    const Ending onSuccess = std::exchange(m_successRewardedVideoCallback, {});
    const Ending onFailure = std::exchange(m_failRewardedVideoCallback, {});
    Deactivate();
    AllowTouches();
    Run(watched ? onSuccess : onFailure);
}

void AdvertHarnessOverlay::Activate(AdFormatType format) {
    m_adFormatType = format;
    SetVisuals(/*timedOut=*/false);
    OverlaySystem::Instance().ShowOverlay(this);
    m_timeOut = StartWhileShown(TimeOut());
}

void AdvertHarnessOverlay::Deactivate() {
    m_adFormatType.reset();
    Close();
}

// Lets the player continue if no advert has appeared in time. Counts real time, because game time can stand still, for
// example during a pause.
Routine AdvertHarnessOverlay::TimeOut() {
    co_await RealSeconds(AdWaitTimeoutSeconds);
    SetVisuals(/*timedOut=*/true);
    AllowTouches();
}

void AdvertHarnessOverlay::SetVisuals(bool timedOut) {
    if (!m_adFormatType || !AdHelper::CoversTheGame(*m_adFormatType))
        QVOutput::LogError("AdvertHarnessOverlay doesn't set visuals for ad format type {}.",
                           m_adFormatType ? NameOf(*m_adFormatType) : "none");
    m_spinner->SetActive(!timedOut);
    m_rewardedAdvertTimeoutDescription->SetActive(timedOut && m_adFormatType == AdFormatType::RewardedVideo);
    m_interstitialAdvertTimeoutDescription->SetActive(timedOut && m_adFormatType == AdFormatType::Interstitial);
    m_dismissButton->SetInteractable(timedOut);
}

void AdvertHarnessOverlay::OnAdShown(AdProviderType, AdFormatType format) {
    if (AdHelper::CoversTheGame(format)) StopRoutine(m_timeOut);
}

void AdvertHarnessOverlay::OnAdHidden(AdProviderType, AdFormatType format) {
    if (format == AdFormatType::Interstitial) EndInterstitial();
}

void AdvertHarnessOverlay::Action_Continue() {
    if (m_adFormatType == AdFormatType::Interstitial) return EndInterstitial();
    if (m_adFormatType == AdFormatType::RewardedVideo) return EndVideo(/*watched=*/true);
    Deactivate();
    QVOutput::LogError("AdvertHarnessOverlay doesn't support an action continue for ad format type none.");
}

bool AdvertHarnessOverlay::OnBackButton() {
    if (m_dismissButton->IsInteractable()) Action_Continue();
    return BackButtonHandler::BackButtonProcessed;
}

void AdvertHarnessOverlay::AddBackButtonListener() { ListenToBackButton(BackButtonHandler::VeryHighPriority); }

void AdvertHarnessOverlay::RemoveBackButtonListener() {
    StopListeningToBackButton(BackButtonHandler::VeryHighPriority);
}
