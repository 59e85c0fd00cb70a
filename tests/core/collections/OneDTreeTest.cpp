/*
 * Checks a tree of items sorted by a position on one axis, through range queries, rebalancing and
 * removal from the low end. Small trees pin the exact visiting order, while a random run compares
 * the contents with a plain list. The last test shows that queries can be nested and that repeated
 * use needs no new memory.
 */
#include "core/collections/OneDTree.h"
#include "engine/maths/Random.h"
#include "support/AllocationCounter.h"
#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

OneDTree<int> TreeUpTo(int count) {
    OneDTree<int> tree;
    for (int i = 1; i <= count; ++i) tree.Insert(i, float(i));
    return tree;
}

std::vector<int> Between(const OneDTree<int>& tree, float min, float max) {
    // The -1 is left over on purpose: it must be gone afterwards, so a query replaces the contents
    // of the list.
    std::vector<int> found{-1};
    tree.AllNodesInRange(min, max, found);
    return found;
}

TEST(OneDTree, QueriesGiveANodeThenItsHigherSide) {
    OneDTree<int> tree = TreeUpTo(7);
    // Ascending inserts make a chain of depth 7, where log2(7 + 1) = 3 levels would do.
    EXPECT_FLOAT_EQ(tree.CalculateBalancedFactor(), 7 / 3.0f);
    tree.Rebalance();
    EXPECT_EQ(tree.CalculateBalancedFactor(), 1);
    EXPECT_EQ(tree.FindLeaf(4.5f)->data, 5);
    // After rebalancing, 4 is the root with 2 and 6 below it. A node comes first, then its higher
    // side, then its lower side.
    EXPECT_THAT(Between(tree, 1, 7), ElementsAre(4, 6, 7, 5, 2, 3, 1));
    EXPECT_THAT(Between(tree, 3, 5), ElementsAre(4, 5, 3));
    EXPECT_THAT(Between(tree, 5, 3), ElementsAre());

    std::vector<Pair<float, int>> odd;
    tree.AllDistanceNodesInRange(3, 5, odd, [](int item) { return item % 2; });
    EXPECT_THAT(odd, ElementsAre(testing::Pair(5, 5), testing::Pair(3, 3)));

    // The bound itself goes too: 3 is removed along with 1 and 2.
    tree.RemoveAllBeforePosition(3);
    EXPECT_THAT(Between(tree, 0, 9), ElementsAre(6, 7, 5, 4));
    tree.RemoveAllBeforePosition(7);
    EXPECT_THAT(Between(tree, 0, 9), ElementsAre());
}

TEST(OneDTree, AgreesWithAPlainListWhileTheTrackScrolls) {
    engine::RandomGenerator random(1);
    OneDTree<int> tree;
    std::vector<int> list;
    for (int distance = 0; distance < 200; ++distance) {
        for (int i = 0; i < 5; ++i) {
            list.push_back(distance + random.Next(12)); // many items have the same position
            tree.Insert(list.back(), float(list.back()));
        }
        if (distance % 7 == 0) {
            tree.RemoveAllBeforePosition(float(distance));
            // Uses <= because the tree also removes items that lie exactly at the given position.
            std::erase_if(list, [&](int item) { return item <= distance; });
        }
        const int min = distance + random.Next(-8, 8), max = min + random.Next(6);
        std::vector<int> expected;
        std::ranges::copy_if(list, back_inserter(expected), [&](int item) { return item >= min && item <= max; });
        ASSERT_THAT(Between(tree, min, max), testing::UnorderedElementsAreArray(expected));
    }
}

TEST(OneDTree, AClauseMayQueryTheTreeAndNothingAllocates) {
    OneDTree<int> tree = TreeUpTo(100);
    const auto scroll = [&tree] {
        tree.Rebalance();
        // The inner query finds something below each item except 1, so the outer one succeeds only
        // if it carries on correctly after nested queries.
        return tree.IsInRange(1, 100, [&](int item) { return !tree.IsInRange(0, item - 1, [](int) { return true; }); });
    };
    // The first runs may still allocate; the third is the one that is counted.
    scroll();
    scroll();
    const AllocationCounter allocations;
    EXPECT_TRUE(scroll());
    EXPECT_EQ(allocations.Count(), 0u);
}

}
