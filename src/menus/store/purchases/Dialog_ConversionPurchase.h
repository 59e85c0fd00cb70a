#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Offers to pay missing gems with star rings. Each offer is answered once, however the dialog goes away.
class Dialog_ConversionPurchase : public DialogRoot {
public:
    struct Offer {
        int gems = 0;
        Callback<void(bool paid)> completion;
        std::string reason;
    };

    // For the next showing.
    static void SetGemsToConvert(int gems, Callback<void(bool)> completion, std::string_view reason) {
        Shared<Offer>() = {gems, completion, std::string(reason)};
    }
    void Trigger_Buy();
    void Trigger_PurchaseCancelled() { std::exchange(m_offer, {}).completion(false); }
    bool OnBackButton() override;

protected:
    void BeforeShow(const std::any&) override;
    void AfterHide() override { Trigger_PurchaseCancelled(); }

private:
    Ref<Text> m_gemsToConvertText, m_priceText; // authored

    Offer m_offer; // until it is answered

    DESCRIBE(Dialog_ConversionPurchase, DialogRoot, m_gemsToConvertText, m_priceText, Trigger_Buy,
             Trigger_PurchaseCancelled)
};
