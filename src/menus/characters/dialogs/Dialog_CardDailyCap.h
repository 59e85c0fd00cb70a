#pragma once
#include "core/systems/HasInstance.h"
#include "progress/characters/cards/CharacterCardDailyLimits.h"
#include "progress/store/StorePurchases.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}
class QVButton;
class QVVideoButtonHelper;

// Opens before a run if the player has already found all cards for today. The player can run without finding cards, or
// pay for one more run in which cards can be found.
class Dialog_CardDailyCap : public DialogRoot, public HasInstance<Dialog_CardDailyCap> {
public:
    static constexpr std::string_view DailyCapVideoStoreItem = "VideosForDailyCap",
                                      DailyCapKorvexStoreItem = "KorvexDailyCap";

    static void Display();
    // True if the player had too few star rings to pay for one more run, and is now buying star rings.
    static bool IsPendingShortfallPurchase() {
        return s_instance && s_instance->m_purchaseType == PurchaseType::PrismorsShortfall;
    }

    void Action_OnRunWithoutCards();
    void Action_UseKorvexForExtraRun();
    void Action_UseVideoForExtraRun();

protected:
    void OnStart() override;
    void BeforeShow(const std::any&) override { UpdateContent(); }

private:
    enum class PurchaseType { PrismorsShortfall, Prismors, Video, Invalid };

    bool TakesChoice() const { return !IsHidden() && m_purchaseType == PurchaseType::Invalid; }
    bool TakesPayment();
    void UpdateContent();
    void SetupButtons(bool offerVideo);
    void RequestPurchase(PurchaseType type);
    Routine BuyAfterShortfall();
    void CloseIfShown();
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);

    Ref<QVVideoButtonHelper> m_rewardedVideoRunButton;
    Ref<QVButton> m_KorvexRunButton, m_runNoPaymentAvailableButton, m_runInsteadOfPaymentButton;
    Ref<Text> m_KorvexCostText;

    ExtraCardDrops m_price;
    PurchaseType m_purchaseType = PurchaseType::Invalid;
    bool m_haveVideo = false; // true once the dialog has offered a video; analytics count only the first offer

    DESCRIBE(Dialog_CardDailyCap, DialogRoot, m_rewardedVideoRunButton, m_KorvexRunButton,
             m_runNoPaymentAvailableButton, m_runInsteadOfPaymentButton, m_KorvexCostText, Action_OnRunWithoutCards,
             Action_UseKorvexForExtraRun, Action_UseVideoForExtraRun)
};
