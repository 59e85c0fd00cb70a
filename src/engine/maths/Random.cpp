#include "engine/maths/Random.h"
#include "engine/base/Clock.h"
#include "engine/base/Shared.h"
#include "engine/maths/Scalar.h"

namespace engine {

namespace {

constexpr std::uint32_t fractionSteps = 1 << 24; // how many evenly spaced numbers from 0 to 1 a float can hold

// The generator is SplitMix64: a counter grows by this step, and Scramble mixes its bits.
constexpr std::uint64_t counterStep = 0x9E3779B97F4A7C15;

std::uint64_t Scramble(std::uint64_t bits) {
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return bits ^ bits >> 31;
}

struct Chance {
    std::int32_t seed = 0;
    RandomGenerator source{seed};
    std::uint64_t unseededGenerators = 0;
};

}

RandomGenerator::RandomGenerator() {
    Chance& chance = Shared<Chance>();
    // If runs must be repeatable, as in tests, use the game's seed and not the time.
    const std::uint64_t origin = Clock::Repeatable() ? chance.seed : Clock::DeviceMilliseconds();
    m_state = Scramble(Scramble(origin) + ++chance.unseededGenerators);
}

std::uint32_t RandomGenerator::NextBits() { return std::uint32_t(Scramble(m_state += counterStep) >> 32); }

int RandomGenerator::Next(int from, int to) {
    const std::int64_t span = std::int64_t(to) - from;
    const std::int64_t steps = NextBits() * std::uint64_t(std::abs(span)) >> 32;
    return int(span < 0 ? from - steps : from + steps);
}

double RandomGenerator::NextDouble() { return double(NextBits() >> 8) / fractionSteps; }

float RandomGenerator::NextFloat(float from, float to) {
    return std::lerp(from, to, float(NextBits() >> 8) / (fractionSteps - 1));
}

void Random::Seed(std::int32_t seed) {
    Chance& chance = Shared<Chance>();
    chance.seed = seed;
    chance.source = RandomGenerator(seed);
}

int Random::Range(int from, int to) { return Shared<Chance>().source.Next(from, to); }

float Random::Range(float from, float to) { return Shared<Chance>().source.NextFloat(from, to); }

Vector2 Random::InsideUnitCircle() {
    const float angle = Range(0.0f, 2 * pi);
    const float radius = std::sqrt(Value()); // the square root spreads the points evenly over the circle's area
    return Vector2(std::cos(angle), std::sin(angle)) * radius;
}

}
