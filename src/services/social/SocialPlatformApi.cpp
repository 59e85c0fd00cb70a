#include "services/social/SocialPlatformApi.h"
#include "services/social/FallbackSocialPlatform.h"

SocialPlatformApi& SocialPlatformApi::Active() {
    const Ref<SocialPlatformApi> installed = Shared<Ref<SocialPlatformApi>>();
    return installed ? *installed : Shared<FallbackSocialPlatform>();
}

void SocialPlatformApi::SetActive(SocialPlatformApi& platform) { Shared<Ref<SocialPlatformApi>>() = platform; }
