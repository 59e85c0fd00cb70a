#pragma once
#include "run/track/templates/GameplayTemplate.h"

namespace content {

// Completes the rows of a valid map for the game: adds the direction of the fish beside the track and the rows of air
// in track gaps, and marks the ends of lane gaps and the walls that can be joined across all lanes.
std::vector<GameplayTemplate::Row> PrepareRows(std::vector<GameplayTemplate::Row> rows);

}
