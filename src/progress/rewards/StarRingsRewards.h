#pragma once
#include "core/Engine.h"

// The single star rings that the game gives as a thank-you.
class StarRingsRewards {
public:
    ENUMERATION(Reason, Bragging, Returning, FirstLeaderboard, HighScore)

    // Gives and announces one, if it is due for that reason.
    static bool Reward(Reason reason);
    static Listeners<Reason>& OnReward(); // the dialog that announces it listens
};
