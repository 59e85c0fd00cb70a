#pragma once
#include "services/social/FallbackSocialPlatform.h"

// The game's side of the device's game services. It does no work of its own: its sign-in succeeds at once, its reports
// are only recorded, and a person, scores and pictures come in the messages that the Community hands it. What it does
// not know is left to the fallback. There is one, Shared<QVSocialPlatform>(), which installs itself as it is made.
class QVSocialPlatform : public FallbackSocialPlatform {
public:
    static constexpr std::string_view SUCCESS_MESSAGE = "success", ERROR_MESSAGE = "error";

    QVSocialPlatform();

    // The player's age is known, and allows the game services.
    bool Initialised() const;
    const std::string& LocalUserIdentifier() const { return m_user.id; }
    bool matchesUserID(std::string_view id) const { return m_user.authenticated && id == m_user.id; }
    const SocialUserProfile* GetUserProfileFromUserName(std::string_view userName) const;

    void Authenticate(Answer<bool> answer) override { Tell(answer, true); }
    void Authenticate(Answer<bool, std::string_view> answer) override { Tell(answer, true, SUCCESS_MESSAGE); }
    // Those that a leaderboard has brought; other ids are skipped.
    void LoadUsers(std::span<const std::string> ids, ListAnswer<SocialUserProfile> answer) override;
    // These three are never answered.
    void LoadFriends(Answer<bool>) override {}
    void ReportProgress(std::string_view, double, Answer<bool>) override {}
    void LoadAchievements(ListAnswer<SocialAchievement>) override {}
    // Each is ignored while the last waits for its answer.
    void ReportScore(std::int64_t score, std::string_view boardID, Answer<bool> answer) override;
    void LoadScores(SocialLeaderboard& board, Answer<bool> answer) override;
    using FallbackSocialPlatform::LoadScores;

    void InviteFriends() const { InviteFriend({}); }
    void InviteFriend(std::string_view userID) const;
    void ResetGameCenterAchievements() const;

    // The messages of the game services
    void OnGameCenterAuthenticateComplete(std::string_view message);
    void OnGameCenterSendScoreComplete(std::string_view message);
    Routine ProcessQueuedLeaderboard(std::string message);
    void OnRefreshFailed() { EndLoad(/*success=*/false); }

private:
    void Event_AgeConfirmed() { m_ageConfirmed = true; }
    void EndLoad(bool success);

    std::map<std::string, SocialUserProfile, std::less<>> m_userProfiles; // by id; none is ever removed
    Answer<bool> m_sendScoreCallback, m_loadScoresCallback;
    Ref<SocialLeaderboard> m_loadScoresBoard;
    bool m_ageConfirmed = false;
};
