#pragma once
#include "run/track/obstacles/Obstacle.h"

// A bed of spikes. A runner who touches it loses all rings. A runner without rings dies.
class ObstacleSpikes : public Obstacle {
public:
    void OnDeath(ZoltSplineTracker& runner, bool skipEffects) override;

protected:
    void OnCreate() override;

    DESCRIBE(ObstacleSpikes, Obstacle)
};
