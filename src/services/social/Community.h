#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"

class Achievements;
class ActiveProperties;
class LeaderboardContent;
class LeaderboardPopulator;

// Signs the player in to the device's game services, which provide leaderboards and achievements, and receives their
// messages. Lives in the global scene.
class Community : public MonoSingleton<Community> {
public:
    FLAG_ENUMERATION(Components, Achievements = 1, Leaderboards = 2, Twitter = 4, Facebook = 8)
    static constexpr int DefaultNumLeaderboardEntries = 30;
    static constexpr std::string_view PlayerLoggedOutGameCenterPropertyName = "PlayerLoggedOutGameCenter";

    Community();
    ~Community() override;

    // True once the first attempt to sign in has ended, successfully or not. The boot waits for this.
    static bool AuthenticationCompleted() {
        return NotNull() && !Instance()->m_socialLoginAttempt && Instance()->m_hasTried;
    }
    // Returns true if the player can use all of the given social features, such as Components::Leaderboards.
    static bool Enabled(Components components);
    struct SocialInformation {
        // Both are true if the player is old enough for leaderboards and achievements, even if nobody is signed in.
        bool socialsEnabled, socialAuthenticated;
    };
    static SocialInformation GetSocialInformation();
    // Returns true if a player is signed in to the device's game services.
    static bool IsAuthenticated();
    static const std::string& SocialIdentifier();
    static const std::string& SocialUserName();

    // Tries to sign the player in, unless an attempt is already running. A player who has signed out before is only
    // signed in again if `overridePlayerChoseLogout` is set.
    void StartSocialLogin(bool overridePlayerChoseLogout);
    void SetPlayerChoseLogout(bool choseLogout);
    void Trigger_ShareVideo();

    // Requests the leaderboard's rows in the next frame. Does nothing while a request is running, or if nobody is
    // signed in.
    void CacheLeaderboards(int numEntries = DefaultNumLeaderboardEntries);

    // The device's game services call these functions with messages. SocialMessages describes their format.
    void OnGameCenterAuthenticateComplete(std::string_view message);
    void OnRefreshSuccess(std::string_view message);
    void OnRefreshFailed(std::string_view);
    void OnGameCenterSendScoreComplete(std::string_view message);
    void OnShareMessageComplete(std::string_view message);
    void OnAndroidAchievementsFetched(std::string_view);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Routine AttemptSocialLogin(bool overridePlayerChoseLogout);
    void OnAuthenticationResult(bool success);
    Routine ReadLeaderboardQueue();
    Routine RequestLeaderboard(int numEntries);

    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameCenterLogin() { SetPlayerChoseLogout(false); }
    void Event_OnGameCenterLogout() { SetPlayerChoseLogout(true); }
    void Event_OnAppLeavesBackground();
    void Event_LeaderboardCacheComplete(std::string_view, bool /*loaded*/) { m_leaderboardPending = false; }
    // After a reset of the game, the leaderboard can be requested again, even if the last request was never answered.
    void Event_ResetGameState(AppMode) { m_leaderboardPending = false; }

    bool m_AllowAuthenticationOnResume = false; // sign in again when the game resumes

    std::unique_ptr<LeaderboardPopulator> m_leaderboardPopulator;
    std::unique_ptr<LeaderboardContent> m_leaderboardContent;
    std::unique_ptr<::Achievements> m_achievements;
    std::deque<std::string> m_leaderboardQueue;
    Ref<Running> m_socialLoginAttempt, m_readingQueue;
    Components m_enabledComponents{};
    bool m_hasTried = false, m_playerChoseLogout = false, m_leaderboardPending = false;

    DESCRIBE(Community, MonoSingleton<Community>, m_AllowAuthenticationOnResume, Trigger_ShareVideo,
             OnGameCenterAuthenticateComplete, OnRefreshSuccess, OnRefreshFailed, OnGameCenterSendScoreComplete,
             OnShareMessageComplete, OnAndroidAchievementsFetched)
};
