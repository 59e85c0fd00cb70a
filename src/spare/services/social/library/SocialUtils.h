#pragma once
#include "services/social/SocialPlatformApi.h"

// Asks the active social platform for profiles and names of players. Unknown players are left out.
namespace Quovell::SocialUtils {

void GetUserProfiles(std::span<const std::string> ids, SocialPlatformApi::ListAnswer<SocialUserProfile> answer);
void GetUsernames(std::span<const std::string> ids, SocialPlatformApi::ListAnswer<std::string> answer);
void GetUserProfile(const std::string& id, SocialPlatformApi::Answer<const SocialUserProfile*> answer);
void GetUsername(const std::string& id, SocialPlatformApi::Answer<std::optional<std::string>> answer);

}
