#pragma once
#include "menus/store/promos/StorePromoContentBase.h"

namespace engine {
class Text;
}
class QVPop;

// Lists what the starter pack contains. If the list is in a dialog, a purchase closes that dialog.
class StarterPackContent : public StorePromoContentBase {
protected:
    void OnCreate() override;
    void UpdateContent() override;

private:
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);

    Ref<QVPop> m_popper; // closes the dialog; may be null
    Ref<Text> m_awardedAmountRingsText, m_awardedAmountStarsText, m_awardedAmountGemsText, m_awardedAmountBoostersText;

    DESCRIBE(StarterPackContent, StorePromoContentBase, m_popper, m_awardedAmountRingsText, m_awardedAmountStarsText,
             m_awardedAmountGemsText, m_awardedAmountBoostersText)
};
