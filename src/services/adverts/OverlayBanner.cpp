#include "services/adverts/OverlayBanner.h"
#include "common/events/EventDispatch.h"
#include "engine/device/Screen.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(OverlayBanner);

void OverlayBanner::BeforeShow(const std::any& parameters) {
    if (const auto* given = std::any_cast<OverlayBannerParameters>(&parameters)) {
        const float pixelsPerUnit = CanvasScaler::PixelsPerUnit(GetObject(), Screen::Size());
        SetBannerBackgroundSizeDeltaY(std::nearbyint(given->bannerBackgroundHeightInPixels / pixelsPerUnit));
    }
    EventDispatch::RegisterInterest("MenuEnteringPage", this, &OverlayBanner::Event_MenuEnteringPage);
    Event_MenuEnteringPage(MenuStack::GetCurrentPageEnum());
}

void OverlayBanner::AfterHide() { EventDispatch::UnregisterAllInterest(this); }

void OverlayBanner::SetBannerBackgroundSizeDeltaY(float height) {
    Rectangle& background = Rectangle::Of(*m_backgroundSizeHandler);
    background.SetSizeDelta({background.SizeDelta().x, height});
}

void OverlayBanner::Event_MenuEnteringPage(MenuEnums page) {
    m_storeLink->SetActive(std::ranges::count(m_storeLinkPages, page));
}
