#pragma once
#include "services/social/SocialPlatformApi.h"

// Used on devices without game services: nobody is signed in, all lists are empty, and every report is refused.
class FallbackSocialPlatform : public SocialPlatformApi {
public:
    const SocialLocalUser& localUser() const override { return m_user; }
    void Authenticate(Answer<bool> answer) override { Tell(answer, false); }
    void Authenticate(Answer<bool, std::string_view> answer) override { Tell(answer, false, "error"); }
    void LoadUsers(std::span<const std::string>, ListAnswer<SocialUserProfile> answer) override { TellNone(answer); }
    void LoadFriends(Answer<bool> answer) override { Tell(answer, false); }

    SocialAchievement CreateAchievement() override { return {}; }
    void ReportProgress(std::string_view, double, Answer<bool> answer) override { Tell(answer, false); }
    void LoadAchievementDescriptions(ListAnswer<SocialAchievementDescription> answer) override { TellNone(answer); }
    void LoadAchievements(ListAnswer<SocialAchievement> answer) override { TellNone(answer); }
    void ShowAchievementsUI() override;

    std::unique_ptr<SocialLeaderboard> CreateLeaderboard() override { return std::make_unique<SocialLeaderboard>(); }
    void ReportScore(std::int64_t, std::string_view, Answer<bool> answer) override { Tell(answer, false); }
    void LoadScores(std::string_view, ListAnswer<SocialScore> answer) override { TellNone(answer); }
    void LoadScores(SocialLeaderboard&, Answer<bool> answer) override { Tell(answer, false); }
    bool GetLoading(const SocialLeaderboard&) const override { return false; }
    void ShowLeaderboardUI() override;

protected:
    SocialLocalUser m_user;

private:
    template <class T> static void TellNone(const ListAnswer<T>& answer) { Tell(answer, std::vector<T>()); }
};
