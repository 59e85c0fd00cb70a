#pragma once
#include "core/Engine.h"

// The publisher's advert services. They are played locally, as ServiceSettings say, and each is reached through
// Shared<T>(). In a window an AdvertCard stands where an advert would cover the game.
namespace PublisherAdverts {

struct Fetching {
    bool banner = true, interstitial = true, rewardedVideo = true;
    int waitSeconds = 0;
    bool bannerOn = true;
    int bannerWidth = 0, bannerHeight = 0;
};
void StartFetching(const Fetching& fetching);

}

// Every ShowAd ends in one call of OnAdFinshResult, in a later frame.
class FullScreenAdLogic : public Tracked {
public:
    using Result = Callback<void(bool finished, std::string_view message)>;

    bool IsShowing() const { return m_isShowing; }
    void DecreaseAdFinshResult(Result result) {
        if (OnAdFinshResult == result) OnAdFinshResult = {};
    }

    Result OnAdFinshResult;

protected:
    // False if there is nobody to show that card to.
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

    // In pixels, a frame after it has appeared; 0 by 0 after it has closed.
    Callback<void(int width, int height)> OnBannerSize;

private:
    bool m_isShown = false;
};
