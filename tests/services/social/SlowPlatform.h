/*
 * Stands in for a social platform: descriptions and users are answered within the call, while the
 * answers for achievements and progress reports are stored until a test calls them.
 */
#pragma once
#include "services/social/FallbackSocialPlatform.h"

// A social platform on which a player is signed in. The test itself gives its answers, at any time.
struct SlowPlatform : FallbackSocialPlatform {
    SlowPlatform() {
        m_user.authenticated = true;
        SetActive(*this);
    }
    void LoadAchievementDescriptions(ListAnswer<SocialAchievementDescription> answer) override {
        answer({{"jumps"}, {"rolls"}});
    }
    void LoadAchievements(ListAnswer<SocialAchievement> answer) override { loads.push_back(answer); }
    void ReportProgress(std::string_view id, double percent, Answer<bool> answer) override {
        // The percentage is rounded, so 99.9 is recorded as "100".
        reported.push_back(fmt::format("{} {:.0f}", id, percent));
        reports.push_back(answer);
    }
    void LoadUsers(std::span<const std::string> ids, ListAnswer<SocialUserProfile> answer) override {
        answer(ids[0] == "u1" ? std::vector<SocialUserProfile>{{"u1", "Mira"}} : std::vector<SocialUserProfile>());
    }

    // An answer may start another load while it runs. A deque leaves its elements in place on
    // push_back, where a vector could move the running function.
    std::deque<ListAnswer<SocialAchievement>> loads;
    std::deque<Answer<bool>> reports;
    std::vector<std::string> reported;
};
