#pragma once
#include "core/Engine.h"

// Gives a star ring to a player who returns to the game for a second session. Does so when this component is first
// enabled.
class MenuStarRingRewardDisplay : public Component {
protected:
    void OnEnable() override;

private:
    bool m_firstTime = true;

    DESCRIBE(MenuStarRingRewardDisplay, Component)
};
