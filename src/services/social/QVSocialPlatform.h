#pragma once
#include "services/social/FallbackSocialPlatform.h"

// Simulates the device's game services: signing in succeeds at once, and reported scores are only added to the list
// ServiceCalls::Recorded(). There is one instance, Shared<QVSocialPlatform>(), which is also
// SocialPlatformApi::Active().
class QVSocialPlatform : public FallbackSocialPlatform {
public:
    static constexpr std::string_view SUCCESS_MESSAGE = "success", ERROR_MESSAGE = "error";

    QVSocialPlatform();

    // True if the player's age is known and high enough for the device's game services.
    bool Initialised() const;
    const std::string& LocalUserIdentifier() const { return m_user.id; }
    bool matchesUserID(std::string_view id) const { return m_user.authenticated && id == m_user.id; }
    const SocialUserProfile* GetUserProfileFromUserName(std::string_view userName) const;

    void Authenticate(Answer<bool> answer) override { Tell(answer, true); }
    void Authenticate(Answer<bool, std::string_view> answer) override { Tell(answer, true, SUCCESS_MESSAGE); }
    // Finds only players who have been in a leaderboard. Skips other ids.
    void LoadUsers(std::span<const std::string> ids, ListAnswer<SocialUserProfile> answer) override;
    // LoadFriends, ReportProgress and LoadAchievements are not supported: they do nothing, and never call the callback.
    void LoadFriends(Answer<bool>) override {}
    void ReportProgress(std::string_view, double, Answer<bool>) override {}
    void LoadAchievements(ListAnswer<SocialAchievement>) override {}
    // ReportScore and LoadScores ignore a new call until the previous one has been answered.
    void ReportScore(std::int64_t score, std::string_view boardID, Answer<bool> answer) override;
    void LoadScores(SocialLeaderboard& board, Answer<bool> answer) override;
    using FallbackSocialPlatform::LoadScores;

    void InviteFriends() const { InviteFriend({}); }
    void InviteFriend(std::string_view userID) const;
    void ResetGameCenterAchievements() const;

    // Called by the class Community with messages from the device's game services.
    void OnGameCenterAuthenticateComplete(std::string_view message);
    void OnGameCenterSendScoreComplete(std::string_view message);
    Routine ProcessQueuedLeaderboard(std::string message);
    void OnRefreshFailed() { EndLoad(/*success=*/false); }

private:
    void Event_AgeConfirmed() { m_ageConfirmed = true; }
    void EndLoad(bool success);

    std::map<std::string, SocialUserProfile, std::less<>> m_userProfiles; // by player id; profiles are never removed
    Answer<bool> m_sendScoreCallback, m_loadScoresCallback;
    Ref<SocialLeaderboard> m_loadScoresBoard;
    bool m_ageConfirmed = false;
};
