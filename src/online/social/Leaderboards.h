#pragma once
#include "core/Engine.h"
#include "engine/graphics/Texture.h"

// The score lists of the platform's game services.
// Stand-in: a request can be written down, but nobody serves it.
class Leaderboards {
public:
    ENUMERATION(Types, zqHighestScore)
    struct Request {
        ENUMERATION(Filter, Friends)

        Types type;
        std::string id;
        int numEntries;
        bool includePlayerRank;
        Filter filter;
    };
    ENUMERATION(ProfileSource, Facebook, GameCenter, GooglePlay, Multiple, DummyData, Max)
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
