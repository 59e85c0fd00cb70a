#pragma once
#include "core/Engine.h"

// The single star rings that the game gives as a thank-you.
class StarRingsRewards {
public:
    ENUMERATION(Reason, Bragging, Returning, FirstLeaderboard, HighScore)

    // Gives and announces one, if it is due for that reason.
    static bool Reward(Reason reason);
};

// Welcomes the player back in his second session, when its page first shows.
class MenuStarRingRewardDisplay : public Component {
protected:
    void OnEnable() override;

private:
    bool m_firstTime = true;

    DESCRIBE(MenuStarRingRewardDisplay, Component)
};
