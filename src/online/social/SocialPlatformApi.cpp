#include "online/social/SocialPlatformApi.h"

#include "online/social/FallbackSocialPlatform.h"

SocialPlatformApi& SocialPlatformApi::Active() {
    const Ref<SocialPlatformApi> installed = Shared<Ref<SocialPlatformApi>>();
    return installed ? *installed : Shared<FallbackSocialPlatform>();
}

void SocialPlatformApi::SetActive(SocialPlatformApi& platform) { Shared<Ref<SocialPlatformApi>>() = platform; }
