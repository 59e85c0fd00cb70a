#pragma once
#include "core/Engine.h"

// Welcomes the player back in his second session, when its page first shows.
class MenuStarRingRewardDisplay : public Component {
protected:
    void OnEnable() override;

private:
    bool m_firstTime = true;

    DESCRIBE(MenuStarRingRewardDisplay, Component)
};
