#pragma once
#include "services/adverts/AdTypes.h"

// Interfaces through which an advert network reports events, such as "loaded" or "clicked", to the game. Classes that
// implement these interfaces must also derive from Tracked.
namespace Quovell::Advertisement {

class IAdController {
public:
    using Text = std::string_view;

    virtual ~IAdController() = default;
    virtual std::string LogPrefix() const = 0;
};

class IAdProviderController : public IAdController {
public:
    virtual void InitialisationFinished() = 0;
    virtual void ImpressionSuccess(Text monetizationNetwork, double eventRevenue, Text revenueCurrency) = 0;
};

class IAdFormatProviderController : public IAdController {
public:
    virtual void Shown() = 0;
    virtual void Hidden() = 0;
    virtual void Loaded(Text adNetwork) = 0;
    virtual void LoadFailed(Text errorCode, Text errorMessage) = 0;
    virtual void Clicked() = 0;
    virtual void Error(Text errorCode, Text errorMessage) = 0;
    virtual void Revenue(double revenue, Text revenuePrecision, Text networkName) = 0;
};

// Implemented by providers of rewarded videos, in addition to IAdFormatProviderController.
class IRewardedVideoProviderController {
public:
    virtual ~IRewardedVideoProviderController() = default;
    virtual void ReceivedReward(bool isSuccess) = 0;
};

// Receives an advert network's reports about interstitials (full-screen adverts), such as "shown". Each report contains
// the InterstitialType of the advert.
class IInterstitialProviderController {
public:
    using Text = std::string_view;

    virtual ~IInterstitialProviderController() = default;
    static std::optional<InterstitialType> InterstitialTypeFromName(Text name) {
        return ParseEnumeration<InterstitialType>(name);
    }
    virtual void Shown(InterstitialType type) = 0;
    virtual void Hidden(InterstitialType type) = 0;
    virtual void Loaded(InterstitialType type, Text adNetwork) = 0;
    virtual void LoadFailed(InterstitialType type, Text errorCode, Text errorMessage) = 0;
    virtual void Clicked(InterstitialType type) = 0;
    virtual void Error(InterstitialType type, Text errorCode, Text errorMessage) = 0;
    virtual void Revenue(InterstitialType type, double revenue, Text revenuePrecision, Text networkName) = 0;
};

class IInterstitialProviderHandler {
public:
    virtual ~IInterstitialProviderHandler() = default;
    virtual bool IsInterstitialTypeEnabled(InterstitialType type) const = 0;
};

}
