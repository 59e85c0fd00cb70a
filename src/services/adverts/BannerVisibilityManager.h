#pragma once
#include "common/ui/layout/SetCanvasBounds.h"
#include "core/systems/ISystem.h"

// Decides when the advert banner is shown at the bottom of the screen, and makes all screens leave room for it. Created
// when the application starts.
class BannerVisibilityManager : public PlainSystem, public SetCanvasBounds::ICanvasBoundsHandler {
public:
    static constexpr std::string_view OverlayBannerID = "s_overlay_banner";
    static constexpr int NoBottomHeightInPixels = 0;

    BannerVisibilityManager(bool skipBannerShow, float bottomSafeAreaPercentage, bool isAdBannerStub);

    bool CanShowBanner(bool ignoreSkip) const;
    // Asks the publisher to show a banner. Returns false if the game allows no banner now. `ignoreSkip` overrides
    // SkipNextBannerShow.
    bool TryShowBanner(bool ignoreSkip);
    bool TryHideBanner(); // true if a banner was showing
    bool IsBannerOverlayShown() const;

    // Rewards the player for watching a video: the next time a run ends, no advert banner appears.
    void SkipNextBannerShow() { m_skipNextBannerShow = true; }
    void ApplySkipNextBannerShow() { m_skipBannerShow = std::exchange(m_skipNextBannerShow, false); }

    // Returns the height that all screens leave free for the banner. If `bannerHeight` is 0, a standard banner is
    // assumed.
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
