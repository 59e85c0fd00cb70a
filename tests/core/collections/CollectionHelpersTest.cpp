/*
 * Checks the container helpers against small inputs whose results can be worked out by hand. The
 * ordered map comes first, because the weighted picks and the lookups with defaults depend on its
 * insertion order. Searches, shuffling and bit flags follow, each with its edge cases: missing
 * keys, indices out of range, ties and empty input. Where chance is involved, a second generator
 * or a second World repeats the same draws, so that results can be compared exactly.
 */
#include "core/collections/BitFlags32.h"
#include "core/collections/DictionaryExtensions.h"
#include "core/collections/ListExtensions.h"
#include "core/collections/Pair.h"
#include <gmock/gmock.h>

namespace {

using namespace Quovell;
using testing::ElementsAre;
using Numbers = std::vector<int>;

ENUMERATION(Slot, First, Second, Third)

Numbers Listed(auto&& range) {
    Numbers numbers;
    for (const int number : range) numbers.push_back(number);
    return numbers;
}

TEST(CollectionHelpers, AnOrderedMapKeepsItsOrderAtEverySize) {
    OrderedMap<int, int> map;
    // One map is cleared and used again, so it has to work after going from 200 entries down to 5
    // and up to 60.
    for (const int count : {200, 5, 60}) {
        map.clear();
        Numbers keys;
        // Keys descend in steps of 1024, so neither sorting by key nor hashing order would pass
        // for insertion order.
        for (int i = 0; i < count; ++i) map[keys.emplace_back((count - i) * 1024)] = i;
        // Writing to a key that is present must not move it to the end.
        map[keys[0]] = -1;
        EXPECT_TRUE(map.erase(keys[1]));
        EXPECT_FALSE(map.contains(keys[1]));
        for (int i = 2; i < count; ++i) ASSERT_EQ(map.at(keys[i]), i);
        keys.erase(keys.begin() + 1);
        EXPECT_EQ(Listed(std::views::keys(map)), keys);
    }
}

TEST(CollectionHelpers, AnOrderedMapThatHasShrunkFindsItsNewEntries) {
    OrderedMap<int, int> map;
    for (int key = 0; key < 30; ++key) map[key] = key;
    // Leaves two of thirty entries, so the ten new ones go into a map that has mostly been
    // emptied.
    for (int key = 0; key < 28; ++key) map.erase(key);
    for (int key = 100; key < 110; ++key) map[key] = key;
    for (int key = 100; key < 110; ++key) EXPECT_TRUE(map.contains(key)) << key;
}

TEST(CollectionHelpers, WeightedPicksFollowTheOrderOfTheMap) {
    using VriskDictionaryExtensions::ElementAtShareOfWeight;
    const OrderedMap<int, float> weights{{9, 1}, {2, 3}};
    // The weights add up to 4, so a share of 0.25 is exactly the 1 that belongs to key 9. The
    // upper bound is inclusive, and anything above it falls to key 2.
    EXPECT_EQ(ElementAtShareOfWeight(weights, 0.25), 9);
    EXPECT_EQ(ElementAtShareOfWeight(weights, 0.2501), 2);
    // With no weight at all the first key is picked, and an empty map gives the default value.
    EXPECT_EQ(ElementAtShareOfWeight<int>({{4, 0}, {5, 0}}, 0.9), 4);
    EXPECT_EQ(ElementAtShareOfWeight<int>({}, 0.5), 0);

    const auto picksOfAWorld = [&] {
        // The picks take no generator, so a fresh World has to restart the random sequence for
        // both runs to agree.
        const World world;
        Numbers picks(50);
        for (int& pick : picks) pick = VriskDictionaryExtensions::RandomElementByWeight(weights);
        return picks;
    };
    EXPECT_THAT(picksOfAWorld(), testing::AllOf(testing::Eq(picksOfAWorld()), testing::IsSupersetOf({2, 9})));
}

TEST(CollectionHelpers, MissingKeysAndIndicesAreDefaultedAddedOrIgnored) {
    OrderedMap<std::string, int> map;
    DictionaryExtensions::TryGetOrNew(map, "x", [] { return 4; }) += 1;
    DictionaryExtensions::AddOrReplace(map, "y", DictionaryExtensions::TryGetWithDefault(map, "z", 9));
    EXPECT_THAT(DictionaryExtensions::GetValues(map), ElementsAre(5, 9));
    const std::map<std::string, Value> loose{{"n", "12"}, {"t", "text"}};
    EXPECT_EQ(VriskDictionaryExtensions::TryGetValue<int>(loose, "n"), 12);
    EXPECT_FALSE(VriskDictionaryExtensions::TryGetValue<int>(loose, "t"));

    Numbers list{1, 2, 3};
    // Index 3 is past the end and is ignored. Swapping index 0 then gives 3, 2, 1, and removing
    // the front leaves 2, 1.
    ArrayExtensions::SwapLast(list, 3);
    ArrayExtensions::SwapLast(list, 0);
    Quovell::Utils::ArrayUtils::RemoveAt(list, 0);
    EXPECT_THAT(ArrayExtensions::Convert<Slot>(list), ElementsAre(Slot::Third, Slot::Second));
    EXPECT_FALSE(ArrayExtensions::TryConvert<int>(std::vector<std::string>{"1", "x"}));
}

TEST(CollectionHelpers, SearchesFindThePlaceOrTheNearest) {
    using namespace ReadOnlyListExtensions;
    // A missing value gives the complement of the index where it would be inserted: 2 belongs at
    // index 1, so the result is ~1.
    for (const auto& [value, result] : {std::pair{3, 1}, {2, ~1}, {0, ~0}, {6, ~3}})
        EXPECT_EQ(BinarySearch(Numbers{1, 3, 5}, value), result);
    // Among equal items the first middle index wins, here (0 + 3) / 2 = 1, not the first of the
    // run.
    EXPECT_EQ(BinarySearch(Numbers{3, 3, 3, 3}, 3), 1);
    const Numbers list{10, 20};
    // 15 is equally far from both items, and the lower one is taken.
    for (const auto& [value, nearest] : {std::pair{5, 10}, {14, 10}, {15, 10}, {16, 20}, {25, 20}})
        EXPECT_EQ(BinarySearchClosest(list, value, std::minus(), false), nearest);
    // With true the higher neighbour is taken, although 10 is nearer to 11.
    EXPECT_EQ(BinarySearchClosest(list, 11, true), 20);
    EXPECT_EQ(Find(list, [](int item) { return item > 20; }), 0);
    EXPECT_EQ(LastOrDefault(ConvertAll(list, std::negate())), -20);
    EXPECT_EQ(CollectionUtils::BestMatch(Numbers{7, -2, 2}, std::identity()), -2);
}

TEST(CollectionHelpers, AShuffleDrawsFromTheFront) {
    RandomGenerator random(5), twin(5);
    Numbers list{0, 1, 2}, expected = list;
    ListExtensions::Shuffle(list, random);
    // Each place swaps with itself or a later one. The last place needs no draw, which the final
    // comparison of the two generators confirms.
    std::swap(expected[0], expected[twin.Next(0, 3)]);
    std::swap(expected[1], expected[twin.Next(1, 3)]);
    EXPECT_EQ(list, expected);
    EXPECT_EQ(random.NextDouble(), twin.NextDouble());
}

TEST(CollectionHelpers, FlagsAreTestedByMaskOrIndex) {
    BitFlags32 flags = 0b0101;
    EXPECT_FALSE(flags.IsSet(0b0011));
    EXPECT_TRUE(flags.IsAnySet(0b0011));
    EXPECT_FALSE(flags.IsAllSet(0b0001));
    // Indices wrap at 32, so 33 sets bit 1 and -1 sets bit 31, the sign bit.
    flags.SetIndex(33, true);
    flags.SetIndex(-1, true);
    flags.Set(0b0100, false);
    EXPECT_EQ(flags.ToInt(), INT32_MIN | 0b0011);
    // As masks the values 0, 1 and 2 combine to 3; as bit indices they give 1 + 2 + 4 = 7.
    EXPECT_EQ(BitFlags32::AllSelected<Slot>(), 3);
    EXPECT_EQ(BitFlags32::AllSelectedNonFlags<Slot>(), 7);
}

}
