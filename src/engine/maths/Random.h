#pragma once
#include "engine/maths/Vector.h"
#include <cstdint>

namespace engine {

// A random number generator. A seed gives the same numbers on every machine. Each call uses one number of the sequence,
// whatever its arguments are.
class RandomGenerator {
public:
    // Makes a generator with a seed of its own. The seed depends on the clock or, if Clock::Repeatable() is true, on
    // the last call of Random::Seed.
    RandomGenerator();
    explicit RandomGenerator(std::int32_t seed) : m_state(std::uint32_t(seed)) {}

    // Returns a random number from 0 to count - 1, or 0 if `count` is 0.
    int Next(int count) { return Next(0, count); }
    // Returns a random number from `from` up to, but not including, `to`. Returns `from` if the two are equal.
    int Next(int from, int to);
    // Returns a random number from 0 up to, but not including, 1. This also holds after conversion to a float.
    double NextDouble();
    // Returns a random number from `from` to `to`, both included.
    float NextFloat(float from, float to);

private:
    std::uint32_t NextBits();

    std::uint64_t m_state;
};

// The random numbers that decide what happens in the game. They have their own sequence, which stays the same when
// other code uses a RandomGenerator.
namespace Random {

// Restarts the sequence. The Application calls this at the start, with a seed from the command line or the clock.
// Without a call, the seed is 0.
void Seed(std::int32_t seed);
// Returns a random number from `from` up to, but not including, `to`. Returns `from` if the two are equal.
int Range(int from, int to);
// Returns a random number from `from` to `to`, both included.
float Range(float from, float to);
inline float Value() { return Range(0.0f, 1.0f); }
Vector2 InsideUnitCircle();

}

}
