#include "menus/store/purchases/Dialog_RequirePurchase.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "common/ui/buttons/QVButton.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "menus/store/StoreEntryController.h"
#include "menus/store/StoreMonitor.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/pictures/StoreEntryAppearanceManager.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_RequirePurchase);

namespace {
struct Wording {
    PaymentMethod currency = PaymentMethod::None;
    Strings description = Strings::NONE, disclaimer = Strings::NONE;
};
constexpr Wording wordings[] = {
    {PaymentMethod::Rings, "STORE_PURCHASE_NO_RINGS_01"_text, "STORE_PURCHASE_DISCLAIMER_RINGS"_text},
    {PaymentMethod::StarRings, "STORE_PURCHASE_NO_STAR_RINGS_01"_text, "STORE_PURCHASE_DISCLAIMER_STAR_RINGS"_text},
    {PaymentMethod::Gems, "STORE_PURCHASE_NO_GEMS_01"_text, "STORE_PURCHASE_DISCLAIMER_GEMS"_text},
};

Wording WordingFor(PaymentMethod currency) {
    const auto found = std::ranges::find(wordings, currency, &Wording::currency);
    if (found != std::end(wordings)) return *found;
    QVOutput::LogError("{0}.{1} - Payment {2} not handled.", "Dialog_RequirePurchase", "RefreshAppearance",
                       NameOf(currency));
    return {};
}
}

void Dialog_RequirePurchase::BeforeShow(const std::any& parameters) {
    if (const auto* request = std::any_cast<StorePurchases::PackOffer>(&parameters)) m_request = *request;
    if (!m_request || m_request->entries.empty()) return Close();
    RefreshAppearance();
    SetAnalyticsInformation();
    PlaceShortfallEntries();
    m_monitor->SetEntryID(m_request->entries.front()->m_identifier);
}

void Dialog_RequirePurchase::RefreshAppearance() const {
    const PaymentMethod currency = m_request->paymentMethod;
    const Wording wording = WordingFor(currency);
    m_description->SetText(StringTable::GetString(wording.description));
    m_disclamerString->SetText(StringTable::GetString(wording.disclaimer));
    m_requiredAmountLabel->SetText(LanguageUtils::FormatNumber(m_request->requiredCurrency));
    m_requiredAmountIcon->SetSprite(StoreEntryAppearanceManager::Instance()->GetVirtualCurrencySprite(currency));
    m_shortfallEntryIcon->SetSprite(
        StoreEntryAppearanceManager::Instance()->GetVirtualCurrencyBaseBundleSprite(currency));
}

void Dialog_RequirePurchase::SetAnalyticsInformation() const {
    const std::string tag = fmt::format("{}_{}", NameOf(m_request->paymentMethod), m_request->reason);
    m_offerwallButton->SetAnalyticsTag("Offerwall_" + tag);
    m_storeEntryController->SetAnalyticsTag("IAP_" + tag);
}

void Dialog_RequirePurchase::PlaceShortfallEntries() const {
    const bool hasOfferwall = m_request->order != OfferwallLocation::None;
    m_offerwallEntry->SetActive(hasOfferwall);
    m_divider->SetActive(hasOfferwall);
    const bool offerwallFirst = m_request->order == OfferwallLocation::LeftButton;
    (offerwallFirst ? m_offerwallEntry : m_storeEntry)->MoveFirst();
    (offerwallFirst ? m_storeEntry : m_offerwallEntry)->MoveLast();
}

void Dialog_RequirePurchase::Trigger_CompleteIAP(int index) {
    if (!m_request || !StoreContent::IsVirtualCurrency(m_request->entries.at(index)->m_payment)) return;
    const StorePurchases::PackOffer request = *std::exchange(m_request, {});
    EventDispatch::GenerateEvent("CompletePendingVirtualCurrency", request.entries[index],
                                 StorePurchases::LowCurrencyResponse::PurchaseCurrencyAndItem, request.reason);
}

void Dialog_RequirePurchase::Trigger_CancelIAP() {
    if (const auto request = std::exchange(m_request, {}))
        EventDispatch::GenerateEvent("CancelRequiredPurchase", request->reason);
}

bool Dialog_RequirePurchase::OnBackButton() {
    Trigger_CancelIAP();
    return DialogRoot::OnBackButton();
}
