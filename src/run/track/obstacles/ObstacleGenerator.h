#pragma once
#include "run/track/entities/TrackEntity.h"
#include "run/track/obstacles/HazardGenerator.h"

class SpawnPoolDynamic;

// Makes obstacles. Its object has one pool for each zone, in the order of the zones; only the present zone's is filled.
class ObstacleGenerator : public HazardGenerator {
public:
    Ref<SpawnPool> Pool() const override; // none before the first zone
    Routine OnStartGeneration(int zoneIndex);
    // A template of that kind, as wide as asked or else one lane wide. None, with an error, if the zone has none.
    Ref<Object> ChooseObstacle(TrackEntity::Kind kind, int laneCount, RandomGenerator& random) const;

private:
    Ref<SpawnPoolDynamic> ZonePool() const;

    int m_zoneIndex = -1;

    DESCRIBE(ObstacleGenerator, HazardGenerator)
};
