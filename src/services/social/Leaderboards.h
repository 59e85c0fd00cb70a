#pragma once
#include "engine/graphics/assets/Texture.h"
#include "services/social/SocialPlatformApi.h"

// The game's own view of the score lists. A board's id with the platform is the name of its type.
class Leaderboards {
public:
    ENUMERATION(Types, zqHighestScore)
    using ProfileSource = SocialUserProfile::ProfileSource;

    struct Request {
        ENUMERATION(Filter, All, Friends)

        std::string m_leaderboardID;
        Types m_leaderboard = Types::zqHighestScore;
        int m_entries = 0; // from the first rank on
        Filter m_filter = Filter::All;
        bool m_includePlayersRank = false;
    };
    // One row of a board.
    struct Entry {
        bool m_valid = false, m_playersRank = false; // it holds a score; it is the player's own
        int m_rank = -1;
        std::string m_user, m_id;
        std::int64_t m_score = 0;
        Ref<Texture> m_avatar;
        ProfileSource m_source = ProfileSource::Max;

        DESCRIBE(Entry, void, m_valid, m_user, m_score, m_avatar, m_source)
    };
};
