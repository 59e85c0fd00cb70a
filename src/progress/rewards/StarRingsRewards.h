#pragma once
#include "core/Engine.h"

// Gives single star rings as a thank-you for some actions of the player.
class StarRingsRewards {
public:
    ENUMERATION(Reason, Bragging, Returning, FirstLeaderboard, HighScore)

    // Gives and announces a star ring. Returns false if none is due for this reason.
    static bool Reward(Reason reason);
    static Listeners<Reason>& OnReward(); // called when this class gives the player a star ring
};
