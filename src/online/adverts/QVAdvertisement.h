#pragma once
#include "core/systems/ISystem.h"

ENUMERATION(AdFormatType, Interstitial, Banner, RewardedVideo)
ENUMERATION(AdProviderType, Stub)

// Shows adverts and tells when one covers the game. A system of the application.
// Stand-in: it has no settings, configuration or providers, so it shows none itself.
class QVAdvertisement : public PlainSystem {
public:
    void Initialise() { m_initialised = true; }
    bool IsInitialised() const { return m_initialised; }

    Listeners<AdProviderType, AdFormatType>& OnShown() { return m_onShown; }
    Listeners<AdProviderType, AdFormatType>& OnHidden() { return m_onHidden; }

private:
    Listeners<AdProviderType, AdFormatType> m_onShown, m_onHidden;
    bool m_initialised = false;
};
