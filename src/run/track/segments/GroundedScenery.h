#pragma once
#include "core/Engine.h"
#include "engine/scene/SpawnPool.h"

// Keeps the scenery of a piece of track on the zone's ground or water, however high the way has climbed there.
class GroundedScenery : public Component, public Pooled {
protected:
    void OnSpawned() override;

    DESCRIBE(GroundedScenery, Component)
};
