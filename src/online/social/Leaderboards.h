#pragma once
#include "core/Engine.h"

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
};
