#pragma once
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"

class KVXPromoUI_FullScreenView;

// Shows the full-screen view of the cross-promotion. Notifies KVXPromo when the view has been closed by its button, by
// the back key or together with the page.
class KVXPromoUI_FullScreenPlacement : public Component {
public:
    bool IsShowing() const { return m_isShowing; }
    void Show(std::vector<KVXPromoAd> ads, int firstAdIndex, const std::optional<std::string>& localisedText);
    void CloseButtonClicked();

protected:
    void OnEnable() override;
    void OnDisable() override { CloseButtonClicked(); }

private:
    Routine CloseAtBackKey();

    Ref<KVXPromoUI_FullScreenView> m_FullScreenView;

    bool m_isShowing = false;

    DESCRIBE(KVXPromoUI_FullScreenPlacement, Component, m_FullScreenView, CloseButtonClicked)
};
