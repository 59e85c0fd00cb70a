#pragma once
#include "shell/stacks/OverlayRoot.h"

// A placeholder for the publisher's banner advert, in the middle of the screen's lower edge. Lives in the interface
// scene.
class BannerStrip : public OverlayRoot {
public:
    static constexpr std::string_view OverlayID = "AdvertBannerStrip";

    // Shows the placeholder for a banner advert in this size, or hides the placeholder if the size is 0.
    static void SetPixelSize(Vector2 pixels);

private:
    Ref<Object> m_strip;

    DESCRIBE(BannerStrip, OverlayRoot, m_strip)
};
