#pragma once
#include "progress/store/StorePurchases.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Image;
class Text;
}
class QVButton;
class StoreEntryController;
class StoreMonitor;

// Tells the player how much currency is missing, and offers a pack with enough of it. The store gets the player's
// answer exactly once, however the dialog is closed.
class Dialog_RequirePurchase : public DialogRoot {
public:
    using OfferwallLocation = GameServerAPI::KorvexShortfallOfferwallLocation;

    void Trigger_CompleteIAP(int index);
    void Trigger_CancelIAP();
    bool OnBackButton() override;

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override { Trigger_CancelIAP(); }

private:
    void RefreshAppearance() const;
    void SetAnalyticsInformation() const;
    void PlaceShortfallEntries() const;

    Ref<Text> m_description, m_disclamerString, m_requiredAmountLabel;
    Ref<Image> m_requiredAmountIcon, m_shortfallEntryIcon;
    Ref<Object> m_offerwallEntry, m_storeEntry, m_divider;
    Ref<QVButton> m_offerwallButton;
    Ref<StoreEntryController> m_storeEntryController;
    Ref<StoreMonitor> m_monitor;

    std::optional<StorePurchases::PackOffer> m_request; // empty once the player has answered

    DESCRIBE(Dialog_RequirePurchase, DialogRoot, m_description, m_disclamerString, m_requiredAmountLabel,
             m_requiredAmountIcon, m_shortfallEntryIcon, m_offerwallEntry, m_storeEntry, m_divider, m_offerwallButton,
             m_storeEntryController, m_monitor, Trigger_CompleteIAP, Trigger_CancelIAP)
};
