#pragma once
#include "engine/base/Shared.h"
#include "engine/maths/Random.h"

namespace engine {

// The chance of all that is only seen or heard. It is apart from the world's, so that a seed gives the same game with
// any sounds and effects, or with none.
inline RandomGenerator& CosmeticChance() {
    struct Stream {
        RandomGenerator generator{1};
    };
    return Shared<Stream>().generator;
}

}
