#pragma once
#include "run/hud/rings/HudContent_TrajectoryParticles.h"

// Lets a ring fly from the runner to the ring counter for each ring picked up, except during a boost. Part of the HUD.
class HudContent_Mana : public HudContent_TrajectoryParticles {
protected:
    void CheckItemsToRelease() override;
    void BuildTrajectory(PoolEntry& entry) const override;

private:
    int m_previousItemCount = 0;

    DESCRIBE(HudContent_Mana, HudContent_TrajectoryParticles)
};
