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

// Comes in the place of a run once today's cards have all been found. It sells one more run with cards, for a video or
// for star rings, or starts one without.
class Dialog_CardDailyCap : public DialogRoot, public HasInstance<Dialog_CardDailyCap> {
public:
    static constexpr std::string_view DailyCapVideoStoreItem = "VideosForDailyCap",
                                      DailyCapKorvexStoreItem = "KorvexDailyCap";

    static void Display();
    // It is closed, and waits for the star rings that were missing.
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

    // Authored
    Ref<QVVideoButtonHelper> m_rewardedVideoRunButton;
    Ref<QVButton> m_KorvexRunButton, m_runNoPaymentAvailableButton, m_runInsteadOfPaymentButton;
    Ref<Text> m_KorvexCostText;

    ExtraCardDrops m_price;
    PurchaseType m_purchaseType = PurchaseType::Invalid;
    bool m_haveVideo = false; // one has been offered

    DESCRIBE(Dialog_CardDailyCap, DialogRoot, m_rewardedVideoRunButton, m_KorvexRunButton,
             m_runNoPaymentAvailableButton, m_runInsteadOfPaymentButton, m_KorvexCostText, Action_OnRunWithoutCards,
             Action_UseKorvexForExtraRun, Action_UseVideoForExtraRun)
};
