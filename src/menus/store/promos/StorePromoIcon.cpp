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
    m_promoRoot->SetActive(StorePromoManager::GetActivePromotion());
    m_icon->SetSprite(StorePromoManager::GetActiveIconSprite());
}
