#pragma once

#include "core/Engine.h"
#include "core/systems/MonoSingleton.h"

namespace engine {
class Sprite;
}

// Has the icons of the social and platform services, in two sizes. Belongs into the interface scene.
class SharingIconManager : public MonoSingleton<SharingIconManager> {
public:
    ENUMERATION(SharingService, None, PlatformSpecific, Facebook, Gamecenter, GooglePlay)

    // What PlatformSpecific stands for.
    static SharingService SetPlatformSpecific() { return SharingService::GooglePlay; }
    SharingService ReturnSharingService() const { return m_platform; }
    void SetSharingService(SharingService service) { m_platform = service; }

    // The fallback icon for a service that has none.
    Ref<Sprite> ReturnSmallSharingServiceIcon(SharingService service) const;
    Ref<Sprite> ReturnLargeSharingServiceIcon(SharingService service) const;

private:
    Ref<Sprite> Choose(SharingService service, Ref<Sprite> facebook, Ref<Sprite> gamecenter,
                       Ref<Sprite> googlePlay) const;

    // Authored
    Ref<Sprite> m_smallFacebookIcon, m_smallGamecenterIcon, m_smallGooglePlayIcon;
    Ref<Sprite> m_largeFacebookIcon, m_largeGamecenterIcon, m_largeGooglePlayIcon;
    Ref<Sprite> m_fallbackIcon;
    SharingService m_platform = SharingService::None;

    DESCRIBE(SharingIconManager, MonoSingleton<SharingIconManager>, m_smallFacebookIcon, m_smallGamecenterIcon,
             m_smallGooglePlayIcon, m_largeFacebookIcon, m_largeGamecenterIcon, m_largeGooglePlayIcon, m_fallbackIcon,
             m_platform, SetSharingService)
};
