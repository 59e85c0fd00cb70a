#pragma once
#include "menus/store/promos/StorePromoContentBase.h"
#include "shell/stacks/MenuEnums.h"

// The content of the dialog for store promotions. Shows the picture of the active promotion. The button leads to the
// page on which the player can use the promotion.
class GenericStorePromoContent : public StorePromoContentBase {
public:
    void Action_GoToPage() const;

protected:
    void OnUpdate() override;
    void UpdateContent() override;

private:
    struct Look {
        StorePromoManager::StorePromotionRoots m_storePromoRoot{};
        Ref<Object> m_imageObject;
        MenuEnums m_menuPage = MenuEnums::none;

        DESCRIBE(Look, void, m_storePromoRoot, m_imageObject, m_menuPage)
    };

    std::vector<Look> m_looks;

    DESCRIBE(GenericStorePromoContent, StorePromoContentBase, m_looks, Action_GoToPage)
};
