#pragma once
#include "core/Engine.h"

// Simulates the publisher's advert services. ServiceSettings decides which adverts are available.
//   Shared<QelboADRewardLogic>().ShowAd();
namespace PublisherAdverts {

struct Fetching {
    bool banner = true, interstitial = true, rewardedVideo = true;
    int waitSeconds = 0;
    bool bannerOn = true;
    int bannerWidth = 0, bannerHeight = 0;
};
void StartFetching(const Fetching& fetching);

}

// A full-screen advert. Each ShowAd ends in one call of OnAdFinshResult, in a later frame.
class FullScreenAdLogic : public Tracked {
public:
    using Result = Callback<void(bool finished, std::string_view message)>;

    bool IsShowing() const { return m_isShowing; }
    void DecreaseAdFinshResult(Result result) {
        if (OnAdFinshResult == result) OnAdFinshResult = {};
    }

    Result OnAdFinshResult;

protected:
    // Starts a simulated advert. If the result is true, an AdvertCard is visible, which finishes the advert when it
    // closes. If the result is false, the caller must call End to finish the advert.
    bool Begin(std::string_view call, std::string_view card, bool wantsCard);
    void End(bool finished);

private:
    void Report(bool finished);

    bool m_isShowing = false;
};

class QelboADRewardLogic : public FullScreenAdLogic {
public:
    bool IsADReady() const;
    void ShowAd();
};

class QelboADInterstitialLogic : public FullScreenAdLogic {
public:
    bool IsADReady() const;
    void ShowAd();
};

class QelboADBannerLogic : public Tracked {
public:
    ENUMERATION(AdLocation, BOTTOM_CENTER = 8)

    void SetBannerLocation(AdLocation location);
    void SetAdEnable(bool enabled);
    bool IsShown() const { return m_isShown; }

    // Size in pixels. Called one frame after the banner has appeared, and with 0 and 0 after it has closed.
    Callback<void(int width, int height)> OnBannerSize;

private:
    bool m_isShown = false;
};
