#pragma once
#include "menus/store/promos/StorePromoContentBase.h"

namespace engine {
class Image;
}
class FreeRingsButtonView;

// The ribbon beside the main menu's store button. Shows the active promotion with its remaining time, and a button that
// gives free rings for watching a video. A new promotion appears when the main menu opens.
class StorePromoIcon : public StorePromoContentBase {
public:
    void OpenDialog() const { StorePromoManager::ShowActiveDialog(); }

protected:
    void OnStart() override;
    void OnUpdate() override;
    void UpdateContent() override;

private:
    Ref<Object> m_promoRoot, m_freeRingsRoot;
    Ref<Image> m_icon;
    Ref<FreeRingsButtonView> m_freeRingsButtonView;

    DESCRIBE(StorePromoIcon, StorePromoContentBase, m_promoRoot, m_freeRingsRoot, m_icon, m_freeRingsButtonView,
             OpenDialog)
};
