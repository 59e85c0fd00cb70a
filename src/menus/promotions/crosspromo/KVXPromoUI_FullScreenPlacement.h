#pragma once
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"

class KVXPromoUI_FullScreenView;

// The place of the cross-promotion's view on a page. It opens the view, and reports its end once, whether the close
// button, the back key or the end of the page has brought it.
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

    Ref<KVXPromoUI_FullScreenView> m_FullScreenView; // authored

    bool m_isShowing = false;

    DESCRIBE(KVXPromoUI_FullScreenPlacement, Component, m_FullScreenView, CloseButtonClicked)
};
