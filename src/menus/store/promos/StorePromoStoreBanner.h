#pragma once
#include "menus/store/promos/StorePromoContentBase.h"

// Shows the banner at the head of the store page while star rings are doubled.
class StorePromoStoreBanner : public StorePromoContentBase {
protected:
    void UpdateContent() override;

private:
    Ref<Object> m_banner; // authored

    DESCRIBE(StorePromoStoreBanner, StorePromoContentBase, m_banner)
};
