#pragma once
#include "run/track/entities/TrackEntity.h"
#include "run/track/obstacles/HazardGenerator.h"

class SpawnPoolDynamic;

// Creates obstacles. Needs one SpawnPoolDynamic for each zone on the same object, in the order of the zones. Only the
// pool of the current zone is loaded.
class ObstacleGenerator : public HazardGenerator {
public:
    Ref<SpawnPool> Pool() const override; // null until a zone is loaded
    Routine OnStartGeneration(int zoneIndex);
    // Returns a random obstacle template of this kind, if possible `laneCount` lanes wide, otherwise one lane wide.
    // Returns null if there is none.
    Ref<Object> ChooseObstacle(TrackEntity::Kind kind, int laneCount, RandomGenerator& random) const;

private:
    Ref<SpawnPoolDynamic> ZonePool() const;

    int m_zoneIndex = -1;

    DESCRIBE(ObstacleGenerator, HazardGenerator)
};
