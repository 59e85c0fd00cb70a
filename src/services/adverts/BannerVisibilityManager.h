#pragma once
#include "common/ui/layout/SetCanvasBounds.h"
#include "core/systems/ISystem.h"

// Decides when the banner shows at the bottom, and has all screens make room for it meanwhile. Nobody sees one before
// the session's first run, during the first steps, or after paying. A system of the application.
class BannerVisibilityManager : public PlainSystem, public SetCanvasBounds::ICanvasBoundsHandler {
public:
    static constexpr std::string_view OverlayBannerID = "s_overlay_banner";
    static constexpr int NoBottomHeightInPixels = 0;

    BannerVisibilityManager(bool skipBannerShow, float bottomSafeAreaPercentage, bool isAdBannerStub);

    bool CanShowBanner(bool ignoreSkip) const;
    // True if it has been asked for: whether one comes is up to the publisher.
    bool TryShowBanner(bool ignoreSkip);
    bool TryHideBanner(); // true if one was showing
    bool IsBannerOverlayShown() const;

    // Who has watched a video is spared the next banner: from the next Apply until the one after.
    void SkipNextBannerShow() { m_skipNextBannerShow = true; }
    void ApplySkipNextBannerShow() { m_skipBannerShow = std::exchange(m_skipNextBannerShow, false); }

    // The room for a banner, with a part of the unsafe band; one that has not told its height has the usual one.
    int GetBottomHeightInPixels(int bannerHeight = 0) const;
    static SetCanvasBounds::Offsets GetBannerNewOffset(int height) { return {.bottom = float(height)}; }
    void ShowBannerOverlayUI(int bannerHeight = 0);
    bool IsAdBannerStub() const { return m_isAdBannerStub; }

private:
    void Initialise();
    void Shutdown();
    void HideBannerOverlayUI();
    void OnBannerSize(int width, int height);
    void Event_OnPaidUserFlagUpdated(bool);

    const float m_bottomSafeAreaPercentage;
    const bool m_isAdBannerStub;
    bool m_skipBannerShow, m_skipNextBannerShow = false;
};
