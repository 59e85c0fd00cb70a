#include "core/collections/OneDTree.h"
#include "engine/maths/Random.h"
#include <benchmark/benchmark.h>

namespace {

// 1,000 entities on 2,000 m of track; a query covers 40 m, so it finds some 20 of them.
void OneDTreeRangeQuery(benchmark::State& state) {
    engine::RandomGenerator random(1);
    OneDTree<int> tree;
    for (int i = 0; i < 1000; ++i) tree.Insert(i, random.NextFloat(0, 2000));
    tree.Rebalance();

    std::vector<int> found;
    for (auto _ : state) {
        const float from = random.NextFloat(0, 1960);
        tree.AllNodesInRange(from, from + 40, found);
        benchmark::DoNotOptimize(found.data());
    }
}
BENCHMARK(OneDTreeRangeQuery);

}
