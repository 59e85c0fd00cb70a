#pragma once
#include "core/Engine.h"
#include "engine/scene/SpawnPool.h"

// Places the scenery of a track piece on the zone's ground or water, even where the track has climbed higher.
class GroundedScenery : public Component, public Pooled {
protected:
    void OnSpawned() override;

    DESCRIBE(GroundedScenery, Component)
};
