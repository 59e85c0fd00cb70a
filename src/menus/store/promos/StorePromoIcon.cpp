#include "menus/store/promos/StorePromoIcon.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "menus/store/videos/FreeRingsButtonView.h"

REGISTER_TYPE(StorePromoIcon);

void StorePromoIcon::OnUpdate() {
    StorePromoContentBase::OnUpdate();
    m_freeRingsRoot->SetActive(m_freeRingsButtonView->ButtonEnabled());
}

void StorePromoIcon::UpdateContent() {
    const StorePromoManager::StorePromo* active = StorePromoManager::GetActivePromotion();
    m_promoRoot->SetActive(active);
    m_icon->SetSprite(active ? active->m_promoData->m_icon : nullptr);
}
