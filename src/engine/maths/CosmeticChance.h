#pragma once
#include "engine/base/Shared.h"
#include "engine/maths/Random.h"

namespace engine {

// Random numbers for effects and sounds. They are separate from Random, so that a seed gives the same game with or
// without effects.
inline RandomGenerator& CosmeticChance() {
    struct Stream {
        RandomGenerator generator{1};
    };
    return Shared<Stream>().generator;
}

}
