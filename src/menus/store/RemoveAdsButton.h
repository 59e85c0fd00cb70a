#pragma once
#include "core/Engine.h"
#include "shell/stacks/MenuEnums.h"

// Leads to the store, for who has not paid yet and is offered no promotion. A binding shows or hides the button itself.
// It looks again whenever it is enabled, so it belongs among the objects that its screen activates.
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
