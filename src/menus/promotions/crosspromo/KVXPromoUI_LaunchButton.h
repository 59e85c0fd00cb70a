#pragma once
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"

namespace engine {
class Image;
}

// A button with the icon of an advertised game. Each press opens the full-screen view and changes to the next icon.
// m_Content is shown only while there is an icon.
class KVXPromoUI_LaunchButton : public Component {
public:
    bool IsShowing() const { return m_Content->Active(); }
    void TryActivateLaunchButton(const KVXPromoIconConfig& config, std::vector<KVXPromoAd> ads);
    void LaunchButtonClicked();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void TryShow();
    void ReleaseIcon();

    Ref<Object> m_Content;
    Ref<Image> m_IconImage;

    std::vector<KVXPromoAd> m_ads;
    int m_currentAd = 0, m_impressionCount = 0;

    DESCRIBE(KVXPromoUI_LaunchButton, Component, m_Content, m_IconImage, LaunchButtonClicked)
};
