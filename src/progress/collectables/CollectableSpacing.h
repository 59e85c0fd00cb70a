#pragma once
#include <vector>

// How far apart a live event wants its tokens or cards on the track.
struct CollectableSpacing {
    bool enableDifficultyBasedSpawnDistance = false;
    std::vector<float> minSpawnDistances; // by difficulty; the last holds for all higher ones
    float maxSpreadFromSpawnDistance = 0;
    float minDistanceFromOtherCollectibles = 0;
    float minSpawnDistance = 0, maxSpawnDistance = 0; // where the difficulty does not count
};
