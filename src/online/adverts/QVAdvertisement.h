#pragma once
#include "core/systems/ISystem.h"

ENUMERATION(AdFormatType, Interstitial, Banner, RewardedVideo)
ENUMERATION(AdProviderType, Stub)
ENUMERATION(InterstitialType, Standard, CrossPromotion)

// Shows adverts and tells when one covers the game. A system of the application.
// Stand-in: it has no configuration or providers. A rewarded video is ready as ServiceSettings say, no other advert is.
class QVAdvertisement : public PlainSystem {
public:
    struct IInterstitialProvider {
        bool IsLoaded(InterstitialType) const { return false; }
        void Load(InterstitialType) {}
    };

    void Initialise() { m_initialised = true; }
    bool IsInitialised() const { return m_initialised; }

    static bool IsRewardedVideoAvailable();
    static IInterstitialProvider* GetEnabledInterstitialProvider(InterstitialType) { return nullptr; }

    Listeners<AdProviderType, AdFormatType>& OnShown() { return m_onShown; }
    Listeners<AdProviderType, AdFormatType>& OnHidden() { return m_onHidden; }
    Listeners<AdProviderType, AdFormatType, InterstitialType>& OnInterstitialTypeShown() { return m_onTypeShown; }

private:
    Listeners<AdProviderType, AdFormatType> m_onShown, m_onHidden;
    Listeners<AdProviderType, AdFormatType, InterstitialType> m_onTypeShown;
    bool m_initialised = false;
};
