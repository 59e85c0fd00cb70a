#pragma once
#include "run/track/obstacles/Obstacle.h"

// A bed of spikes. It costs the runner his rings, or the run if he has none.
class ObstacleSpikes : public Obstacle {
public:
    void OnDeath(ZoltSplineTracker& runner, bool skipEffects) override;

protected:
    void OnCreate() override;

    DESCRIBE(ObstacleSpikes, Obstacle)
};
