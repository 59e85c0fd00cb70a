/*
 * Each function narrows the answer of a more general one: GetUsername uses GetUserProfile, which
 * uses GetUserProfiles, which asks the platform. The lambdas copy `answer`, so it outlives the
 * call that started the request.
 */
#include "spare/services/social/library/SocialUtils.h"

namespace Quovell::SocialUtils {

void GetUserProfiles(std::span<const std::string> ids, SocialPlatformApi::ListAnswer<SocialUserProfile> answer) {
    SocialPlatformApi::Active().LoadUsers(ids, std::move(answer));
}

void GetUsernames(std::span<const std::string> ids, SocialPlatformApi::ListAnswer<std::string> answer) {
    GetUserProfiles(ids, [answer](const std::vector<SocialUserProfile>& profiles) {
        std::vector<std::string> names;
        // Unknown players are missing from the profiles, so names can't be matched to `ids` by
        // position.
        for (const SocialUserProfile& profile : profiles) names.push_back(profile.userName);
        answer(names);
    });
}

void GetUserProfile(const std::string& id, SocialPlatformApi::Answer<const SocialUserProfile*> answer) {
    // The pointer leads into the received list and is valid no longer than that list. GetUsername
    // copies the name instead.
    GetUserProfiles({&id, 1}, [answer](const auto& profiles) { answer(profiles.empty() ? nullptr : &profiles[0]); });
}

void GetUsername(const std::string& id, SocialPlatformApi::Answer<std::optional<std::string>> answer) {
    GetUserProfile(id, [answer](const SocialUserProfile* profile) {
        answer(profile ? std::optional(profile->userName) : std::nullopt);
    });
}

}
