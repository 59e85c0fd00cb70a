#pragma once
#include "core/Engine.h"
#include "shell/stacks/MenuEnums.h"

// Shows a button that opens the store. Players who have paid for something there no longer see advert banners.
class RemoveAdsButton : public Component {
public:
    void ShowStore();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void UpdateVisibility();
    void Event_OnPaidUserFlagUpdated(bool) { UpdateVisibility(); }

    MenuEnums m_enumID = MenuEnums::menu_store_rings;
    bool m_ReplaceCurrentPage = false;
    bool m_showRemoveAdsButton = false;

    DESCRIBE(RemoveAdsButton, Component, m_enumID, m_ReplaceCurrentPage, m_showRemoveAdsButton, ShowStore)
};
