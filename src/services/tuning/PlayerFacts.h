#pragma once
#include "core/Engine.h"

// Functions that tell the services about the player's progress. Set in PlayerStats.cpp. While they are not set, the
// player counts as new.
struct PlayerFacts {
    static PlayerFacts& Get() { return Shared<PlayerFacts>(); }

    Callback<int()> level; // the player's level, or 0 if the level is not known yet
    Callback<int()> runs, runsInSession;
    Callback<std::int64_t()> bestScore;
    Callback<bool()> allowsNormalGameplay; // true once the tutorial is done
};
