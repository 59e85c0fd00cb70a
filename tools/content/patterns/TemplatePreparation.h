#pragma once
#include "run/track/templates/GameplayTemplate.h"

namespace content {

// Works out what the game reads from the rows of a map that keeps the rules: the enemies of the outer cells, the air
// in track gaps, the rows on the last piece of a lane gap, and the walls that may be one across all lanes.
std::vector<GameplayTemplate::Row> PrepareRows(std::vector<GameplayTemplate::Row> rows);

}
