#pragma once
#include "shell/stacks/OverlayRoot.h"

// Stands where the publisher's banner would be, in the middle of the lower edge. Lives in the interface scene.
class BannerStrip : public OverlayRoot {
public:
    static constexpr std::string_view OverlayID = "AdvertBannerStrip";

    // 0 by 0 takes it away. It is not among the game's open overlays.
    static void SetPixelSize(Vector2 pixels);

private:
    Ref<Object> m_strip;

    DESCRIBE(BannerStrip, OverlayRoot, m_strip)
};
