#pragma once
#include "engine/maths/Vector.h"
#include <cstdint>

namespace engine {

// A stream of chance of its own. A seed gives the same numbers on every machine, and every draw takes exactly one
// value of the stream, whatever its bounds.
class RandomGenerator {
public:
    // Seeded by the clock and a running number.
    RandomGenerator();
    explicit RandomGenerator(std::int32_t seed) : m_state(std::uint32_t(seed)) {}

    // From 0 up to, not including, the count; 0 for a count of 0.
    int Next(int count) { return Next(0, count); }
    // From the first up to, not including, the second; the first when they are equal.
    int Next(int from, int to);
    // From 0 up to, not including, 1. It stays below 1 as a float too.
    double NextDouble();
    // Both bounds are possible.
    float NextFloat(float from, float to);

private:
    std::uint32_t NextBits();

    std::uint64_t m_state;
};

// The world's one source of chance. It shares nothing with any generator object.
namespace Random {

// A world starts with the seed 0; the application seeds it by the clock, unless it is given one.
void Seed(std::int32_t seed);
// From the first up to, not including, the second; the first when they are equal.
int Range(int from, int to);
// Both bounds are possible.
float Range(float from, float to);
inline float Value() { return Range(0.0f, 1.0f); }
Vector2 InsideUnitCircle();

}

}
