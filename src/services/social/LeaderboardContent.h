#pragma once
#include "services/social/Leaderboards.h"

// Posts the score of each run to the device's game services, if a player is signed in. Owned by the class Community.
class LeaderboardContent : public Tracked {
public:
    struct LastPostedData {
        bool m_valid = false;
        std::string m_user;
        std::int64_t m_score = 0;
    };

    LeaderboardContent();

    static LastPostedData GetLastPostedData(Leaderboards::Types type) { return Shared<Posted>()[type]; }

private:
    using Posted = std::map<Leaderboards::Types, LastPostedData>;

    void Event_PostLeaderboardScore(Leaderboards::Types type, std::int64_t score);
    void Event_RequestLeaderboardDisplay() { SocialPlatformApi::Active().ShowLeaderboardUI(); }
};

namespace LeaderboardModifier {

// Writes the last posted score into the player's row, because the platform may not have it yet. Then sorts the rows.
void UpdateLeaderboardData(Leaderboards::Types type, std::span<Leaderboards::Entry> rows);

}
