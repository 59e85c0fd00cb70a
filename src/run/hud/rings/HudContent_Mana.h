#pragma once
#include "run/hud/rings/HudContent_TrajectoryParticles.h"

// Sends a ring from the runner to their counter for each one that he picks up, unless he is boosting. Lives on the HUD.
class HudContent_Mana : public HudContent_TrajectoryParticles {
protected:
    void CheckItemsToRelease() override;
    void BuildTrajectory(PoolEntry& entry) const override;

private:
    int m_previousItemCount = 0;

    DESCRIBE(HudContent_Mana, HudContent_TrajectoryParticles)
};
