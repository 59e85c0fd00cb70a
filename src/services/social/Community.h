#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"

class Achievements;
class ActiveProperties;
class LeaderboardContent;
class LeaderboardPopulator;

// Signs the player in to the device's game services once his age is known, takes their messages, and owns the
// leaderboards and the achievements. Lives in the global scene.
class Community : public MonoSingleton<Community> {
public:
    FLAG_ENUMERATION(Components, Achievements = 1, Leaderboards = 2, Twitter = 4, Facebook = 8)
    static constexpr int DefaultNumLeaderboardEntries = 30;
    static constexpr std::string_view PlayerLoggedOutGameCenterPropertyName = "PlayerLoggedOutGameCenter";

    Community();
    ~Community() override;

    // The attempt has ended, however: the boot waits for this.
    static bool AuthenticationCompleted() {
        return NotNull() && !Instance()->m_socialLoginAttempt && Instance()->m_hasTried;
    }
    // Whether all of these may be used, as they may by every player of age.
    static bool Enabled(Components components);
    struct SocialInformation {
        bool socialsEnabled, socialAuthenticated; // both only tell that he is of age
    };
    static SocialInformation GetSocialInformation();
    // This alone means that a person is signed in.
    static bool IsAuthenticated();
    static const std::string& SocialIdentifier();
    static const std::string& SocialUserName();

    // Nothing happens while an attempt is under way.
    void StartSocialLogin(bool overridePlayerChoseLogout);
    void SetPlayerChoseLogout(bool choseLogout);
    void Trigger_ShareVideo();

    // Asks for the rows of the board, in the next frame: once at a time, and only while somebody is signed in.
    void CacheLeaderboards(int numEntries = DefaultNumLeaderboardEntries);

    // Messages of the game services; SocialMessages has their forms.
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
    void Event_OnGameCenterLogin();
    void Event_OnGameCenterLogout() { SetPlayerChoseLogout(true); }
    void Event_OnAppLeavesBackground();
    void Event_LeaderboardCacheComplete(std::string_view, bool /*loaded*/) { m_leaderboardPending = false; }
    void Event_ResetGameState(AppMode) { m_leaderboardPending = false; } // what had no answer may be asked again

    bool m_AllowAuthenticationOnResume = false; // authored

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
