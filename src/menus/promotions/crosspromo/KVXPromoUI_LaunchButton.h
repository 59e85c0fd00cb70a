#pragma once
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"

namespace engine {
class Image;
}

// The icon of an advertised game, and of the next one after each press. It stands above its content, which it shows
// only while it has an icon.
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

    // Authored
    Ref<Object> m_Content;
    Ref<Image> m_IconImage;

    std::vector<KVXPromoAd> m_ads;
    int m_currentAd = 0, m_impressionCount = 0;

    DESCRIBE(KVXPromoUI_LaunchButton, Component, m_Content, m_IconImage, LaunchButtonClicked)
};
