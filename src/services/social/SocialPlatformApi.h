#pragma once
#include "core/Engine.h"

namespace engine {
class Texture;
}

struct SocialUserProfile {
    ENUMERATION(ProfileSource, Facebook, GameCenter, GooglePlay, Multiple, DummyData, Max)

    std::string id, userName;
    bool isFriend = false;
    Ref<Texture> image;
    ProfileSource source = ProfileSource::Max;
};

struct SocialLocalUser {
    std::string id, userName;
    Ref<Texture> image;
    bool authenticated = false; // a person is signed in; only the platform changes it
};

struct SocialAchievement {
    std::string id;
    double percentCompleted = 0;
    bool completed = false; // as the platform says
};

struct SocialAchievementDescription {
    std::string id;
};

struct SocialScore {
    std::string userID;
    std::int64_t value = 0;
    int rank = 0; // from 1
    std::string formattedValue;
};

ENUMERATION(SocialUserScope, Global, FriendsOnly)

struct SocialLeaderboard : Tracked {
    std::string id;
    SocialUserScope userScope = SocialUserScope::Global;
    int firstRank = 1, count = 10;
    std::vector<SocialScore> scores; // empty until they are loaded
    std::optional<SocialScore> localUserScore;
};

// A platform's game services: a player who is signed in, leaderboards and achievements. An answer may come inside the
// call, later or never, so nothing may wait for one. Every callback may be left out.
class SocialPlatformApi : public Tracked {
public:
    template <class... Values> using Answer = std::function<void(Values...)>;
    template <class T> using ListAnswer = Answer<const std::vector<T>&>;

    // The one that all of the game talks to. Until another is installed it is the FallbackSocialPlatform.
    static SocialPlatformApi& Active();
    static void SetActive(SocialPlatformApi& platform);

    virtual const SocialLocalUser& localUser() const = 0;
    virtual void Authenticate(Answer<bool> answer) = 0;
    virtual void Authenticate(Answer<bool, std::string_view> answerWithMessage) = 0;
    virtual void LoadUsers(std::span<const std::string> ids, ListAnswer<SocialUserProfile> answer) = 0;
    virtual void LoadFriends(Answer<bool> answer) = 0;

    virtual SocialAchievement CreateAchievement() = 0;
    virtual void ReportProgress(std::string_view achievementID, double percent, Answer<bool> answer) = 0;
    virtual void LoadAchievementDescriptions(ListAnswer<SocialAchievementDescription> answer) = 0;
    virtual void LoadAchievements(ListAnswer<SocialAchievement> answer) = 0;
    virtual void ShowAchievementsUI() = 0;

    virtual std::unique_ptr<SocialLeaderboard> CreateLeaderboard() = 0;
    virtual void ReportScore(std::int64_t score, std::string_view boardID, Answer<bool> answer) = 0;
    virtual void LoadScores(std::string_view boardID, ListAnswer<SocialScore> answer) = 0;
    virtual void LoadScores(SocialLeaderboard& board, Answer<bool> answer) = 0; // into the board
    virtual bool GetLoading(const SocialLeaderboard& board) const = 0;
    virtual void ShowLeaderboardUI() = 0;

protected:
    template <class... Parameters, class... Values>
    static void Tell(const Answer<Parameters...>& answer, Values&&... values) {
        if (answer) answer(std::forward<Values>(values)...);
    }
};
