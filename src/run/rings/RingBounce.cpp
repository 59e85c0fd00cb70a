#include "run/rings/RingBounce.h"

Vector3 RingBounce::RandomEjection(float leastUp, float mostUp) {
    Vector3 ejection{Random::Range(0.2f, 3.0f), Random::Range(leastUp, mostUp), Random::Range(0.2f, 3.0f)};
    if (Random::Value() <= 0.5f) ejection.x = -ejection.x;
    if (Random::Value() <= 0.5f) ejection.z = -ejection.z;
    return ejection;
}
