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
    bool authenticated = false; // true while the player is signed in to the device's game services
};

struct SocialAchievement {
    std::string id;
    double percentCompleted = 0;
    bool completed = false;
};

struct SocialAchievementDescription {
    std::string id;
};

struct SocialScore {
    std::string userID;
    std::int64_t value = 0;
    int rank = 0; // the best rank is 1; 0 means that the player has no rank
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

// A platform's game services: sign-in, leaderboards and achievements. Don't wait for a callback: it may be called at
// once, later or never.
class SocialPlatformApi : public Tracked {
public:
    template <class... Values> using Answer = std::function<void(Values...)>;
    template <class T> using ListAnswer = Answer<const std::vector<T>&>;

    // The platform that the whole game uses. This is the FallbackSocialPlatform until SetActive is called.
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
    virtual void LoadScores(SocialLeaderboard& board, Answer<bool> answer) = 0; // stores the scores in `board`
    virtual bool GetLoading(const SocialLeaderboard& board) const = 0;
    virtual void ShowLeaderboardUI() = 0;

protected:
    template <class... Parameters, class... Values>
    static void Tell(const Answer<Parameters...>& answer, Values&&... values) {
        if (answer) answer(std::forward<Values>(values)...);
    }
};
