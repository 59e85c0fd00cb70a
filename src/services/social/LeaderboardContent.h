#pragma once
#include "services/social/Leaderboards.h"

// Posts the score of each run to the platform, for a player who is signed in. The Community owns it.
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

// Shows the player's last score in his row before the platform has it, and ranks the rows anew.
void UpdateLeaderboardData(Leaderboards::Types type, std::span<Leaderboards::Entry> rows);

}
