#pragma once
#include "menus/store/promos/StorePromoContentBase.h"

namespace engine {
class Image;
}
class FreeRingsButtonView;

// The ribbon beside the main menu's store button: the active promotion with its time, and free rings while there are
// any.
class StorePromoIcon : public StorePromoContentBase {
public:
    void OpenDialog() const { StorePromoManager::ShowActiveDialog(); }

protected:
    void OnUpdate() override;
    void UpdateContent() override;

private:
    // Authored
    Ref<Object> m_promoRoot, m_freeRingsRoot;
    Ref<Image> m_icon;
    Ref<FreeRingsButtonView> m_freeRingsButtonView;

    DESCRIBE(StorePromoIcon, StorePromoContentBase, m_promoRoot, m_freeRingsRoot, m_icon, m_freeRingsButtonView,
             OpenDialog)
};
