#pragma once

#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"

namespace engine {
class Sprite;
}

// Holds the icons of social and platform services, in two sizes. Belongs in the interface scene.
class SharingIconManager : public MonoSingleton<SharingIconManager> {
public:
    ENUMERATION(SharingService, None, PlatformSpecific, Facebook, Gamecenter, GooglePlay)

    // Only returns the platform's own service. SetSharingService sets the service.
    static SharingService SetPlatformSpecific() { return SharingService::GooglePlay; }
    SharingService ReturnSharingService() const { return m_platform; }
    void SetSharingService(SharingService service) { m_platform = service; }

    // Returns m_fallbackIcon for a service without an icon.
    Ref<Sprite> ReturnSmallSharingServiceIcon(SharingService service) const;
    Ref<Sprite> ReturnLargeSharingServiceIcon(SharingService service) const;

private:
    Ref<Sprite> Choose(SharingService service, Ref<Sprite> facebook, Ref<Sprite> gamecenter,
                       Ref<Sprite> googlePlay) const;

    Ref<Sprite> m_smallFacebookIcon, m_smallGamecenterIcon, m_smallGooglePlayIcon;
    Ref<Sprite> m_largeFacebookIcon, m_largeGamecenterIcon, m_largeGooglePlayIcon;
    Ref<Sprite> m_fallbackIcon;
    SharingService m_platform = SharingService::None;

    DESCRIBE(SharingIconManager, MonoSingleton<SharingIconManager>, m_smallFacebookIcon, m_smallGamecenterIcon,
             m_smallGooglePlayIcon, m_largeFacebookIcon, m_largeGamecenterIcon, m_largeGooglePlayIcon, m_fallbackIcon,
             m_platform, SetSharingService)
};
