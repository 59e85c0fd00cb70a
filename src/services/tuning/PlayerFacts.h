#pragma once
#include "core/Engine.h"

// What the services ask of the player's progress, which lies above them and answers. Without it he is new.
struct PlayerFacts {
    static PlayerFacts& Get() { return Shared<PlayerFacts>(); }

    Callback<int()> level; // from 1
    Callback<int()> runs, runsInSession;
    Callback<std::int64_t()> bestScore;
    Callback<bool()> allowsNormalGameplay; // once his first steps are done
};
