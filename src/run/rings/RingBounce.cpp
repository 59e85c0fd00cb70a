#include "run/rings/RingBounce.h"
#include "engine/maths/CosmeticChance.h"

Vector3 RingBounce::RandomEjection(float leastUp, float mostUp) {
    RandomGenerator& chance = CosmeticChance();
    Vector3 ejection{chance.NextFloat(0.2f, 3), chance.NextFloat(leastUp, mostUp), chance.NextFloat(0.2f, 3)};
    if (chance.Next(2) == 0) ejection.x = -ejection.x;
    if (chance.Next(2) == 0) ejection.z = -ejection.z;
    return ejection;
}
