/*
 * Picks an icon by service from the small or the large set. Both lookups pass their set to Choose,
 * which adds the shared fallback.
 */
#include "spare/common/ui/loaders/SharingIconManager.h"
#include "engine/graphics/assets/Sprite.h"

REGISTER_TYPE(SharingIconManager);

Ref<Sprite> SharingIconManager::ReturnSmallSharingServiceIcon(SharingService service) const {
    return Choose(service, m_smallFacebookIcon, m_smallGamecenterIcon, m_smallGooglePlayIcon);
}

Ref<Sprite> SharingIconManager::ReturnLargeSharingServiceIcon(SharingService service) const {
    return Choose(service, m_largeFacebookIcon, m_largeGamecenterIcon, m_largeGooglePlayIcon);
}

Ref<Sprite> SharingIconManager::Choose(SharingService service, Ref<Sprite> facebook, Ref<Sprite> gamecenter,
                                       Ref<Sprite> googlePlay) const {
    // The order must match SharingService, whose value is the index: Gamecenter is 3 and gives
    // `gamecenter`. PlatformSpecific shares the Google Play icon.
    const Ref<Sprite> byService[] = {nullptr, googlePlay, facebook, gamecenter, googlePlay};
    const auto index = std::size_t(service);
    // The range check must come before the array access.
    return index < std::size(byService) && byService[index] ? byService[index] : m_fallbackIcon;
}
