#include "menus/store/purchases/Dialog_ConversionPurchase.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/ui/Text.h"
#include "progress/store/StoreContent.h"
#include "progress/store/StorePurchases.h"
#include "progress/store/StoreUtils.h"

REGISTER_TYPE(Dialog_ConversionPurchase);

void Dialog_ConversionPurchase::OnStart() {
    DialogRoot::OnStart();
    EventDispatch::RegisterInterest("OnStoreUpdateFinished", this, &Dialog_ConversionPurchase::ShowPrice);
}

void Dialog_ConversionPurchase::BeforeShow(const std::any& parameters) {
    if (const auto* offer = std::any_cast<GemStorage::ConversionOffer>(&parameters)) m_offer = *offer;
    m_gemsToConvertText->SetText(LanguageUtils::FormatNumber(m_offer.gems));
    StoreContent::PriceConversion(m_offer.gems);
    ShowPrice();
}

// Shows the price that Trigger_Buy takes. A sale lowers it too.
void Dialog_ConversionPurchase::ShowPrice() const {
    const StoreEntry* conversion = StoreContent::GetStoreEntry(StoreContent::GemsToPrismorsConversionIdentifier);
    m_priceText->SetText(LanguageUtils::FormatNumber(StoreUtils::GetItemCost(*conversion)));
}

void Dialog_ConversionPurchase::Trigger_Buy() {
    const GemStorage::ConversionOffer offer = std::exchange(m_offer, {});
    if (offer.completion) StorePurchases::RequestConvertedGemsPurchase(offer.gems, offer.completion, offer.reason);
}

bool Dialog_ConversionPurchase::OnBackButton() {
    Trigger_PurchaseCancelled();
    return DialogRoot::OnBackButton();
}
