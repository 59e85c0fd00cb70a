#pragma once
#include "services/adverts/AdTypes.h"

// What the game may ask of each format. Whatever carries one of these is also Tracked.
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
    // One that is available ends in the hub's OnReceivedReward.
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

// What a provider of that type is to be initialised with.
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
