/*
 * Checks small containers and sequence helpers at their edges: missing keys, indices out of range,
 * repeated values, missing texts and releases without an acquire. Each test builds its own
 * containers, so none depends on another.
 */
#include "spare/core/collections/DefaultingDictionaries.h"
#include "spare/core/collections/MPSortedList.h"
#include "spare/core/collections/ReadOnlyWrapper.h"
#include "spare/core/collections/RefCounter.h"
#include "spare/core/collections/SequenceExtensions.h"
#include <gmock/gmock.h>

namespace {

using namespace Quovell;
using testing::ElementsAre;
using Numbers = std::vector<int>;

TEST(Collections, MissingKeysAndIndicesAreDefaultedOrRefused) {
    DictionaryWithDefault<std::string, int> counts;
    counts.Set("a", 2);
    // Reading a missing key gives zero but stores nothing, so the size stays 1.
    EXPECT_EQ(counts["b"], 0);
    EXPECT_EQ(counts.FindValue([](int count) { return count > 1; }), 2);
    EXPECT_EQ(counts.size(), 1u);

    MPSortedList<int, int> sorted;
    for (const int key : {3, 1, 2, 3}) sorted.SetItem(key, key * 10);
    const auto values = sorted.Values();
    // Setting key 3 again replaces its value, which leaves three values in key order. Add refuses
    // a key that is already there.
    EXPECT_THAT(Numbers(values.begin(), values.end()), ElementsAre(10, 20, 30));
    EXPECT_ANY_THROW(sorted.Add(1, 0));

    ReadOnlyWrapper<int> wrapper;
    // Taken while the wrapper is empty, so the view must follow the later changes.
    const Numbers& view = wrapper.ReadOnlyCollection();
    wrapper.AddRange(Numbers{3, 1, 2});
    EXPECT_FALSE(wrapper.AddUnique(1));
    // With three items, index 3 is just past the end and -1 lies before the start, so neither call
    // changes anything.
    wrapper.RemoveAt(3);
    wrapper.Set(-1, 9);
    EXPECT_TRUE(wrapper.Remove(2));
    wrapper.Sort(std::less());
    EXPECT_THAT(view, ElementsAre(1, 3));
    EXPECT_EQ(wrapper[2], 0);
}

TEST(Collections, NestedSequencesAreComparedHashedAndJoined) {
    using namespace IEnumerableExtensions;
    using Texts = std::vector<std::optional<std::string>>;
    EXPECT_TRUE(EqualsDeep(std::vector<Numbers>{{1}, {2, 3}}, std::list<std::deque<int>>{{1}, {2, 3}}));
    EXPECT_FALSE(EqualsDeep(Numbers{1, 2}, Numbers{1, 2, 3}));
    // The missing text adds nothing of its own to the product.
    EXPECT_EQ(GetHashCodeDeep(Texts(1)), 541 * 397);
    EXPECT_EQ(Join(Texts{"a", {}, "b"}, ",", "-"), "a,-,b");

    std::list linked{1, 2, 3};
    // The first star gives the node, the second its value.
    EXPECT_EQ(**LinkedListExtensions::NodesReverse(linked).begin(), 3);
}

TEST(Collections, ACounterTellsOfItsFirstAndLastUser) {
    struct Journal : RefCounter<std::string> {
        void OnFirstAcquire() override { m_reference += "+"; }
        void OnLastRelease() override { m_reference += "-"; }
    } journal;
    journal.Release();
    journal.Acquire();
    journal.Acquire();
    for (int i = 0; i < 3; ++i) journal.Release();
    // The early release and the third one of the loop leave no mark. Only the steps from 0 to 1
    // and from 1 to 0 do, so the last acquire adds the second plus.
    EXPECT_EQ(journal.Acquire(), "+-+");
}

}
