/*
 * Checks that seeded draws repeat exactly, stay within their bounds and spread evenly, and that
 * generators made without a seed depend on the run and not on the device's clock. Tests of the
 * shared source seed it first, since the values that follow hang on it.
 */
#include "engine/maths/Random.h"
#include "support/WorldTest.h"
#include <climits>
#include <set>

using namespace engine;

namespace {

using RandomTest = WorldTest;

TEST_F(RandomTest, ASeedGivesTheSameNumbersOnEveryMachine) {
    RandomGenerator generator(0); // the expected numbers begin with the same bits as the first values of SplitMix64
    EXPECT_EQ(generator.NextDouble(), 0xE220A8p-24);
    EXPECT_EQ(generator.Next(1 << 16), 0x6E78);
    EXPECT_EQ(generator.Next(INT_MIN, 0), INT_MIN + 0x06C45D18 / 2);
}

TEST_F(RandomTest, EveryDrawTakesOneValue) {
    RandomGenerator a(-7), b(-7);
    EXPECT_EQ(a.Next(0), 0);
    EXPECT_EQ(a.Next(5, 5), 5);
    a.Next(INT_MIN, INT_MAX);
    for (int i = 0; i < 3; ++i) b.NextDouble();
    EXPECT_EQ(a.NextDouble(), b.NextDouble());
}

TEST_F(RandomTest, StaysWithinItsBoundsAndFillsThem) {
    Random::Seed(1);
    std::set<int> seen;
    int inInnerHalf = 0;
    for (int i = 0; i < 2000; ++i) {
        seen.insert(Random::Range(-2, 2));
        EXPECT_NEAR(Random::Range(1.0f, 2.0f), 1.5f, 0.5f);
        const float radius = Length(Random::InsideUnitCircle());
        EXPECT_LE(radius, 1.00001f);
        // The inner half of the radius covers a quarter of the area, so an even spread puts about
        // 2000 / 4 = 500 points there.
        inInnerHalf += radius < 0.5f;
    }
    EXPECT_THAT(seen, testing::ElementsAre(-2, -1, 0, 1));
    EXPECT_NEAR(inInnerHalf, 500, 60);
}

TEST_F(RandomTest, GeneratorsWithoutASeedRepeatWithTheRunAndLeaveTheSourceAlone) {
    Random::Seed(3);
    const double first = RandomGenerator().NextDouble();
    EXPECT_NE(RandomGenerator().NextDouble(), first);
    const float drawn = Random::Value();

    Restart();
    Clock::SetDeviceMilliseconds(12345);
    Random::Seed(3);
    // No generator has been made since the seeding this time, so an equal value shows that the two
    // above drew nothing from the shared source.
    EXPECT_EQ(Random::Value(), drawn);
    EXPECT_EQ(RandomGenerator().NextDouble(), first);
}

}
