#pragma once
#include "shell/stacks/MenuEnums.h"
#include "shell/stacks/OverlayRoot.h"

struct OverlayBannerParameters {
    int bannerBackgroundHeightInPixels = 0;
};

// Fills the room that the screens leave for the banner. Lives in the interface scene.
class OverlayBanner : public OverlayRoot {
public:
    void SetBannerBackgroundSizeDeltaY(float height);

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void Event_MenuEnteringPage(MenuEnums page);

    Ref<Object> m_backgroundSizeHandler;
    Ref<Object> m_storeLink;                 // on only over these pages,
    std::vector<MenuEnums> m_storeLinkPages; // from which the store may be visited

    DESCRIBE(OverlayBanner, OverlayRoot, m_backgroundSizeHandler, m_storeLink, m_storeLinkPages)
};
