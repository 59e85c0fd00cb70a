#include "menus/store/promos/StorePromoStoreBanner.h"

REGISTER_TYPE(StorePromoStoreBanner);

void StorePromoStoreBanner::UpdateContent() {
    m_banner->SetActive(StorePromoManager::IsActive(StorePromoManager::StorePromotionRoots::X2_rings));
}
