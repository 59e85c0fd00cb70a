#pragma once
#include <vector>

// How far apart the tokens or cards of a live event are placed on the track.
struct CollectableSpacing {
    bool enableDifficultyBasedSpawnDistance = false;
    // One value for each difficulty level; levels beyond the list use its last value.
    std::vector<float> minSpawnDistances;
    float maxSpreadFromSpawnDistance = 0;
    float minDistanceFromOtherCollectibles = 0;
    float minSpawnDistance = 0, maxSpawnDistance = 0; // used if enableDifficultyBasedSpawnDistance is false
};
