#pragma once
#include "progress/wallets/GemStorage.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Offers to pay for missing gems with star rings. The offer's callback is called exactly once, however the dialog is
// closed.
class Dialog_ConversionPurchase : public DialogRoot {
public:
    void Trigger_Buy();
    void Trigger_PurchaseCancelled() { std::exchange(m_offer, {}).completion(false); }
    bool OnBackButton() override;

protected:
    void OnStart() override;
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override { Trigger_PurchaseCancelled(); }

private:
    void ShowPrice() const;

    Ref<Text> m_gemsToConvertText, m_priceText;

    GemStorage::ConversionOffer m_offer; // empty once the player has answered

    DESCRIBE(Dialog_ConversionPurchase, DialogRoot, m_gemsToConvertText, m_priceText, Trigger_Buy,
             Trigger_PurchaseCancelled)
};
