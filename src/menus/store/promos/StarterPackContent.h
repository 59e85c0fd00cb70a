#pragma once
#include "menus/store/promos/StorePromoContentBase.h"

namespace engine {
class Text;
}
class QVPop;

// Lists what the starter pack holds. In a dialog, it closes that when a purchase has ended.
class StarterPackContent : public StorePromoContentBase {
protected:
    void OnCreate() override;
    void UpdateContent() override;

private:
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);

    // Authored
    Ref<QVPop> m_popper; // of the dialog; may be none
    Ref<Text> m_awardedAmountRingsText, m_awardedAmountStarsText, m_awardedAmountGemsText, m_awardedAmountBoostersText;

    DESCRIBE(StarterPackContent, StorePromoContentBase, m_popper, m_awardedAmountRingsText, m_awardedAmountStarsText,
             m_awardedAmountGemsText, m_awardedAmountBoostersText)
};
