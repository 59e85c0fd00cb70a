#include "menus/store/promos/StorePromoIcon.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"
#include "menus/store/videos/FreeRingsButtonView.h"

REGISTER_TYPE(StorePromoIcon);

void StorePromoIcon::OnStart() {
    EventDispatch::RegisterInterest("MainMenuActive", this, &StorePromoIcon::Refresh);
    Refresh(); // the main menu has raised its first "MainMenuActive" before this component starts
}

void StorePromoIcon::OnUpdate() {
    if (ShowsActivePromotion()) RefreshTimeLeft();
    else m_promoRoot->SetActive(false);
    m_freeRingsRoot->SetActive(m_freeRingsButtonView->ButtonEnabled());
}

void StorePromoIcon::UpdateContent() {
    const StorePromoManager::StorePromo* active = StorePromoManager::GetActivePromotion();
    m_promoRoot->SetActive(active);
    m_icon->SetSprite(active ? active->m_promoData->m_icon : nullptr);
}
