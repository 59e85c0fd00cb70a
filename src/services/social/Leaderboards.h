#pragma once
#include "engine/graphics/assets/Texture.h"
#include "services/social/SocialPlatformApi.h"

// Data types for leaderboards: a list of all leaderboards, a request for the rows of a leaderboard, and a row.
class Leaderboards {
public:
    // All leaderboards. Each name is the leaderboard's id in the device's game services.
    ENUMERATION(Types, zqHighestScore)
    using ProfileSource = SocialUserProfile::ProfileSource;

    struct Request {
        ENUMERATION(Filter, All, Friends)

        std::string m_leaderboardID;
        Types m_leaderboard = Types::zqHighestScore;
        int m_entries = 0; // how many rows to load, starting at rank 1
        Filter m_filter = Filter::All;
        bool m_includePlayersRank = false;
    };
    struct Entry {
        // m_valid: the row has a score. m_playersRank: the row is the player's own.
        bool m_valid = false, m_playersRank = false;
        int m_rank = -1;
        std::string m_user, m_id;
        std::int64_t m_score = 0;
        Ref<Texture> m_avatar;
        ProfileSource m_source = ProfileSource::Max;

        DESCRIBE(Entry, void, m_valid, m_user, m_score, m_avatar, m_source)
    };
};
