#include "menus/characters/dialogs/Dialog_CardDailyCap.h"
#include "common/events/EventDispatch.h"
#include "common/ui/buttons/QVButton.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/Text.h"
#include "menus/triggers/MenuTriggers.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StoreUtils.h"
#include "services/adverts/QVVideoButtonHelper.h"
#include "services/adverts/RewardedVideoStatus.h"
#include "services/analytics/QelboSDKEvent.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/ScreenBlockController.h"

REGISTER_TYPE(Dialog_CardDailyCap);

namespace {

// Starts the run in the next frame. In this frame, the store may still be busy with the purchase, and no run could
// start.
Routine StartGameAfterPurchase() {
    co_await NextFrame();
    MenuTriggers::Instance()->StartGame();
}

}

void Dialog_CardDailyCap::Display() {
    constexpr std::string_view id = "Card Daily Cap";
    if (!DialogStack::GetDialogShownOrQueued(id) && !DialogStack::ShowDialog(id))
        QVOutput::LogWarning("Failed to spawn a dialog for Dialog_CardDailyCap!");
}

void Dialog_CardDailyCap::OnStart() {
    DialogRoot::OnStart();
    s_instance = this;
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this,
                                    &Dialog_CardDailyCap::Event_OnStorePurchaseCompleted);
}

void Dialog_CardDailyCap::UpdateContent() {
    m_purchaseType = PurchaseType::Invalid;
    m_price = CharacterCardSystem::Instance().GetExtraDailyCapRunCost().value_or(ExtraCardDrops());
    SetupButtons(m_price.costRewardedVideo &&
                 RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true));
}

// Shows the button for an extra run in which the player can find more cards. The player pays for the run with a video
// or, if `offerVideo` is false, with star rings.
void Dialog_CardDailyCap::SetupButtons(bool offerVideo) {
    const bool offerStarRings = !offerVideo && m_price.costKorvex > 0;
    m_rewardedVideoRunButton->GetObject().SetActive(offerVideo);
    m_KorvexRunButton->GetObject().SetActive(offerStarRings);
    m_KorvexCostText->SetText(std::to_string(m_price.costKorvex));
    m_runInsteadOfPaymentButton->GetObject().SetActive(offerVideo || offerStarRings);
    m_runNoPaymentAvailableButton->GetObject().SetActive(!offerVideo && !offerStarRings);
    if (offerVideo && !std::exchange(m_haveVideo, true)) QelboSDKEvent::AdOffered(StoreReason::DailyCapExtraRun);
}

// Call this before starting a run: no run can start while a dialog is shown.
void Dialog_CardDailyCap::CloseIfShown() {
    if (!IsHidden()) Close();
}

void Dialog_CardDailyCap::Action_OnRunWithoutCards() {
    if (!TakesChoice()) return;
    CloseIfShown();
    CharacterCardSystem::Instance().AllowRunWithoutCards();
    MenuTriggers::Instance()->StartGame();
}

// Returns true if the player can now pay for an extra run in which cards can be found. If the daily limit of cards has
// been reset meanwhile, starts a run without payment and returns false.
bool Dialog_CardDailyCap::TakesPayment() {
    if (!TakesChoice() || CharacterCardSystem::Instance().ShouldDisplayDailyCapDialog()) return TakesChoice();
    CloseIfShown();
    MenuTriggers::Instance()->StartGame();
    return false;
}

void Dialog_CardDailyCap::Action_UseKorvexForExtraRun() {
    StoreEntry* entry = StoreContent::GetStoreEntry(DailyCapKorvexStoreItem);
    if (!TakesPayment() || !entry || StorePurchases::IsPurchaseInProgress()) return;
    const int missing = m_price.costKorvex - StoreUtils::Balance(PaymentMethod::StarRings);
    if (missing <= 0) return RequestPurchase(PurchaseType::Prismors);

    m_purchaseType = PurchaseType::PrismorsShortfall;
    CloseIfShown();
    StorePurchases::BuyBestVirtualCurrencyBundle(entry, missing, StoreReason::DailyCapExtraRun);
}

void Dialog_CardDailyCap::Action_UseVideoForExtraRun() {
    if (!TakesPayment()) return;
    if (!m_rewardedVideoRunButton->EvaluateInteractableState()) return SetupButtons(/*offerVideo=*/false);
    QelboSDKEvent::AdTapped(StoreReason::DailyCapExtraRun);
    ScreenBlockController::Instance()->BlockForFiveSeconds();
    RequestPurchase(PurchaseType::Video);
}

void Dialog_CardDailyCap::RequestPurchase(PurchaseType type) {
    const std::string_view item = type == PurchaseType::Video ? DailyCapVideoStoreItem : DailyCapKorvexStoreItem;
    if (type == PurchaseType::Prismors) StoreContent::GetStoreEntry(item)->SetPrice(m_price.costKorvex);
    // Set m_purchaseType first, because the store may complete the purchase at once.
    m_purchaseType = type;
    if (StorePurchases::RequestPurchase(item, StorePurchases::LowCurrencyResponse::Fail, StoreReason::DailyCapExtraRun))
        return;
    QVOutput::LogError(type == PurchaseType::Prismors, "Failed to request purchase for KorvexDailyCap.");
    m_purchaseType = PurchaseType::Invalid;
}

void Dialog_CardDailyCap::Event_OnStorePurchaseCompleted(const StoreEntry*, StorePurchases::Result result) {
    const PurchaseType type = std::exchange(m_purchaseType, PurchaseType::Invalid);
    const bool paid = result != StorePurchases::Result::Fail;
    if (type == PurchaseType::Invalid) return;
    if (type == PurchaseType::PrismorsShortfall) {
        // If the purchase has failed, reopen this dialog one frame later, so that the store's error dialog comes first.
        StartRoutine(paid ? BuyAfterShortfall() : CallAfter(NextFrame(), &Display));
    } else if (paid) {
        CharacterCardSystem::Instance().PurchaseExtraCardsRun();
        CloseIfShown();
        StartRoutine(StartGameAfterPurchase());
    }
}

Routine Dialog_CardDailyCap::BuyAfterShortfall() {
    co_await NextFrame();
    ScreenBlockController::Instance()->BlockForFiveSeconds();
    RequestPurchase(PurchaseType::Prismors);
}
