#include "menus/revive/MenuReviveScreen.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/ui/buttons/QVButton.h"
#include "core/logging/QVOutput.h"
#include "engine/animation/ClipPlayer.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "menus/mainmenu/Dialog_QuitConfirmation.h"
#include "progress/stats/PlayerStats.h"
#include "progress/store/StoreContent.h"
#include "progress/wallets/RingStorage.h"
#include "run/revive/Revives.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "services/adverts/QVVideoButtonHelper.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "services/analytics/QelboSDKEvent.h"
#include "services/tuning/RunTuning.h"
#include "shell/stacks/BackButtonHandler.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(MenuReviveScreen);

namespace {

constexpr std::string_view korvexEntry = "KorvexRevive", videoEntry = "VideosForRevives",
                           adPosition = "VideoAdForRevive";

const GameData_Revive& Tuning() { return RunTuning().Revive(); }
Revives& Offers() { return Revives::OfRun(); }
BannerVisibilityManager& Banner() { return *ProcessManager::GetSystem<BannerVisibilityManager>(); }

void EnableTopBar(bool enabled) {
    const Ref<TopRingBarOverlay> bar = TopRingBarOverlay::Instance();
    if (!bar) return;
    bar->SetStoreButtonsEnabled(enabled);
    bar->SetXPTooltipEnabled(enabled);
}

}

void MenuReviveScreen::OnStart() {
    MenuRoot::OnStart();
    // Listen last, because other listeners must count the revive before this page reports it to the analytics.
    constexpr auto last = EventDispatch::Priority::Lowest;
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &MenuReviveScreen::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnContinueGameOk", this, &MenuReviveScreen::Event_OnContinueGameOk, last);
    EventDispatch::RegisterInterest("OnContinueGameCancel", this, &MenuReviveScreen::Event_OnContinueGameCancel, last);
    m_videoButton->SetCustomInteractEvaluation(&Revives::IsVideoReviveAvailable);
}

bool MenuReviveScreen::CanAffordRevive() const {
    return Offers().CalculateReviveCost() <= RingStorage::TotalStarRings();
}

void MenuReviveScreen::BeforeShow(const std::any&) {
    m_reviveTypeUsed = ReviveType::Invalid;
    m_revivePurchaseInProgress = false;
    m_timer = std::max(Tuning().reviveTimerDurationSeconds, 0.0f);
    m_timeRemainingNorm = 1;
    ShowButtons();
}

void MenuReviveScreen::ShowButtons() {
    const bool free = Offers().ShouldFreeReviveShow(), video = Offers().VideoOffered() && !free;
    m_tokensDisplayString = std::to_string(Offers().CalculateReviveCost());
    m_freeButton->GetObject().SetActive(free);
    m_korvexButton->GetObject().SetActive(!free && Offers().CalculateReviveCost() > 0);
    m_videoButton->GetObject().SetActive(video);
    m_closeButton->GetObject().SetActive(Tuning().displayReviveCloseButton);
    m_lastAdButtonWasShown = video && m_videoButton->EvaluateInteractableState();
    if (video) QelboSDKEvent::AdOffered(adPosition);
}

void MenuReviveScreen::AfterShow(const std::any&) {
    if (Tuning().EvaluateBannerAdDisplayConditions()) Banner().TryShowBanner(/*ignoreSkip=*/true);
    EnableTopBar(false);
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this,
                                    &MenuReviveScreen::Event_OnStorePurchaseCompleted);
    const bool showsCards = m_cards.Show(RunTuning().RunSummary().showOnReviveMenu, Tuning().displayReviveMissionCards);
    // Don't let taps on the background decline the revive while the player may be scrolling cards.
    m_dimmerCloseButton->SetInteractable(!showsCards);
    m_introAnimation->Play("intro");
    if (m_timer > 0) StartWhileShown(CountDown());
}

void MenuReviveScreen::AfterHide() {
    if (m_reviveTypeUsed != ReviveType::Invalid) Banner().TryHideBanner();
    EnableTopBar(true);
    EventDispatch::UnregisterInterest("OnStorePurchaseCompleted", this);
    m_introAnimation->StopAll();
    m_cards.Clear();
}

bool MenuReviveScreen::OnBackButton() {
    if (!m_revivePurchaseInProgress && !m_runEnded) Dialog_QuitConfirmation::Display();
    return BackButtonHandler::BackButtonProcessed;
}

Routine MenuReviveScreen::CountDown() {
    co_await Until([this] { return !m_introAnimation->IsPlaying("intro"); });
    m_introAnimation->Play("timer");
    co_await Seconds(m_waitCountdownAfterIntroSeconds);
    for (const float full = m_timer; m_timer > 0; m_timeRemainingNorm = m_timer / full) {
        co_await NextFrame();
        if (!m_revivePurchaseInProgress && !DialogStack::IsDialogShown() && !World::IsPaused() && World::IsFocused())
            m_timer = std::max(m_timer - Clock::FrameTime(), 0.0f);
    }
    Action_ContinueGameOver();
}

void MenuReviveScreen::Action_TimerPulse() {
    if (m_timer > 0 && World::IsFocused()) Audio::PlayClip(m_timerPulseSound, /*loop=*/false);
}

bool MenuReviveScreen::Choose(ReviveType type) {
    if (!IsShowing() || m_revivePurchaseInProgress || m_runEnded) return false;
    m_reviveTypeUsed = type;
    m_revivePurchaseInProgress = true;
    return true;
}

void MenuReviveScreen::Action_UseFreeRevive() {
    if (!Offers().ShouldFreeReviveShow() || !Choose(ReviveType::Free)) return;
    Offers().UseFree();
    EventDispatch::GenerateEvent("OnContinueGameOk", true);
}

void MenuReviveScreen::Action_UseKorvexRevive() {
    if (Offers().CalculateReviveCost() < 1 || !Choose(ReviveType::Prismors)) return;
    m_pricePaid = Offers().CalculateReviveCost();
    if (StoreEntry* entry = StoreContent::GetStoreEntry(korvexEntry)) entry->SetPrice(m_pricePaid);
    Buy(korvexEntry, "RevivePurchase");
}

void MenuReviveScreen::Action_UseVideoRevive() {
    if (!m_videoButton->EvaluateInteractableState() || !Choose(ReviveType::Video)) return;
    QelboSDKEvent::AdTapped(adPosition);
    ScreenBlockController::Instance()->BlockForFiveSeconds();
    EventDispatch::GenerateEvent("VideoReviveRequested", false);
    Buy(StoreContent::FormatIdentifier(videoEntry), adPosition);
}

// Requests the purchase. Event_OnStorePurchaseCompleted() may be called before this function returns.
void MenuReviveScreen::Buy(std::string_view entry, std::string_view reason) {
    if (StorePurchases::RequestPurchase(entry, StorePurchases::LowCurrencyResponse::Fail, reason)) return;
    QVOutput::LogWarning("Failed to request purchase for {}.", entry);
    StopPaying();
    m_reviveTypeUsed = ReviveType::Invalid;
}

// Called when the payment for a revive has succeeded or failed.
void MenuReviveScreen::StopPaying() {
    m_revivePurchaseInProgress = false;
    if (m_reviveTypeUsed == ReviveType::Video) ScreenBlockController::Instance()->SetBlockingEnabled(false);
}

void MenuReviveScreen::Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result result) {
    const bool byVideo = m_reviveTypeUsed == ReviveType::Video;
    if (!m_revivePurchaseInProgress || m_reviveTypeUsed == ReviveType::Free) return;
    StopPaying();

    if (m_runEnded || result != (byVideo ? StorePurchases::Result::Reward : StorePurchases::Result::Success)) return;
    if (byVideo) {
        Offers().UseVideo();
    } else {
        Offers().UsePaid();
        PlayerStats::IncreaseStat(PlayerStats::StatNames::RevivesPaidCurrencyTotal_Run, m_pricePaid);
    }
    EventDispatch::GenerateEvent("OnContinueGameOk", byVideo);
}

void MenuReviveScreen::Action_ContinueGameOver() {
    if (!m_runEnded) EventDispatch::GenerateEvent("OnContinueGameCancel");
}

void MenuReviveScreen::Event_OnContinueGameOk(bool) {
    GameAnalyticsCollector::RunReviveScreenEvent(m_lastAdButtonWasShown, NameOf(m_reviveTypeUsed),
                                                 m_reviveTypeUsed == ReviveType::Prismors ? m_pricePaid : 0);
    EventDispatch::GenerateEvent("PauseGameState", false);
}

void MenuReviveScreen::Event_OnContinueGameCancel() {
    if (!std::exchange(m_runEnded, true))
        GameAnalyticsCollector::RunReviveScreenEvent(m_lastAdButtonWasShown, "Cancel", 0);
}
