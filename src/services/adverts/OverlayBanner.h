#pragma once
#include "shell/stacks/MenuEnums.h"
#include "shell/stacks/OverlayRoot.h"

struct OverlayBannerParameters {
    int bannerBackgroundHeightInPixels = 0;
};

// The background behind the advert banner, in the room that the screens leave free for the banner. Lives in the
// interface scene.
class OverlayBanner : public OverlayRoot {
public:
    void SetBannerBackgroundSizeDeltaY(float height);

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    void Event_MenuEnteringPage(MenuEnums page);

    Ref<Object> m_backgroundSizeHandler;
    Ref<Object> m_storeLink;                 // active only while a page of m_storeLinkPages is open
    std::vector<MenuEnums> m_storeLinkPages; // pages from which the player can go to the store

    DESCRIBE(OverlayBanner, OverlayRoot, m_backgroundSizeHandler, m_storeLink, m_storeLinkPages)
};
