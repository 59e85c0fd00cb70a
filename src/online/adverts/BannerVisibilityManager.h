#pragma once
#include "common/ui/layout/SetCanvasBounds.h"
#include "core/systems/ISystem.h"

// Decides when the banner advert shows. A system of the application.
// Stand-in: it never does.
class BannerVisibilityManager : public PlainSystem, public SetCanvasBounds::ICanvasBoundsHandler {
public:
    bool IsBannerOverlayShown() const { return false; }
    void SkipNextBannerShow() {}
    void ApplySkipNextBannerShow() {}
    bool TryShowBanner(bool /*ignoreSkip*/) { return false; }
    bool TryHideBanner() { return false; }
};
