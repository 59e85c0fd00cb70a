#pragma once
#include "menus/store/promos/StorePromoContentBase.h"

// Shows a banner at the top of the store page during the promotion that doubles the star rings in each pack.
class StorePromoStoreBanner : public StorePromoContentBase {
protected:
    void UpdateContent() override;

private:
    Ref<Object> m_banner;

    DESCRIBE(StorePromoStoreBanner, StorePromoContentBase, m_banner)
};
