#pragma once
#include "run/track/objects/SpawnableObject.h"

// A star ring on the track. The PowerupGenerator pools them.
// Stand-in: it has no template, and is worth nothing.
class Korvex : public SpawnableObject {
    DESCRIBE(Korvex, SpawnableObject)
};
