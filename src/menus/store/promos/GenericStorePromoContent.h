#pragma once
#include "menus/store/promos/StorePromoContentBase.h"
#include "shell/stacks/MenuEnums.h"

// The content of a promotion's dialog: it shows the picture of the active one, and leads to its page.
class GenericStorePromoContent : public StorePromoContentBase {
public:
    void Action_GoToPage() const;

protected:
    void UpdateContent() override;

private:
    struct Look {
        StorePromoManager::StorePromotionRoots m_storePromoRoot{};
        Ref<Object> m_imageObject;
        MenuEnums m_menuPage = MenuEnums::none;

        DESCRIBE(Look, void, m_storePromoRoot, m_imageObject, m_menuPage)
    };

    std::vector<Look> m_looks; // authored

    DESCRIBE(GenericStorePromoContent, StorePromoContentBase, m_looks, Action_GoToPage)
};
