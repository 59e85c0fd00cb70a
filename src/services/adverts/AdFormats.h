#pragma once
#include "services/adverts/AdTypes.h"

// Interfaces through which the game shows banners, interstitials and rewarded videos. Classes that implement these
// interfaces must also derive from Tracked.
namespace Quovell::Advertisement {

class IInterstitialProvider {
public:
    virtual ~IInterstitialProvider() = default;
    virtual void Load(InterstitialType type) = 0;
    virtual void Show(InterstitialType type) = 0;
    virtual bool IsLoaded(InterstitialType type) const = 0;
};

class IRewardedVideoProvider {
public:
    virtual ~IRewardedVideoProvider() = default;
    // Does nothing if no video is available. Otherwise, AdCallback::OnReceivedReward is raised when the video has
    // ended.
    virtual void Show(std::string_view identifier) = 0;
    virtual bool IsAvailable() const = 0;
};

class IBannerProvider {
public:
    virtual ~IBannerProvider() = default;
    virtual void Show(BannerType type) = 0;
    virtual void Hide(BannerType type) = 0;
    virtual bool IsShown(BannerType type) const = 0;
};

// Settings for the initialisation of one type of advert provider.
class IPreConfig {
public:
    virtual ~IPreConfig() = default;
    virtual AdProviderType GetAdProviderType() const = 0;
};
using PreConfig = std::shared_ptr<const IPreConfig>;

}

using Quovell::Advertisement::IBannerProvider;
using Quovell::Advertisement::IInterstitialProvider;
using Quovell::Advertisement::IRewardedVideoProvider;
