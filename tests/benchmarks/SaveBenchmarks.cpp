#include "common/saves/PropertyStore.h"
#include "engine/io/Folders.h"
#include "support/TemporaryFolder.h"
#include <benchmark/benchmark.h>

namespace {

// As the systems do it at each save: every value anew, one of them beyond ASCII.
void StoreThreeThousand(std::span<const std::string> names, int value) {
    for (const std::string& name : names) PropertyStore::Store(name, ++value);
    PropertyStore::Store("BoostEventTitle", "春节");
}

void SaveThreeThousandProperties(benchmark::State& state, bool toDisk) {
    const TemporaryFolder folder;
    const World world;
    Folders::SetData(folder.Path());
    std::vector<std::string> names;
    for (int i = 1; i < 3000; ++i) names.push_back(fmt::format("CharacterCardsOwned_{}", i));

    int saves = 0;
    for (auto _ : state) {
        StoreThreeThousand(names, ++saves);
        if (toDisk) PropertyStore::QuietSaveToFile();
        else benchmark::DoNotOptimize(PropertyStore::GetSaveContentsString());
    }
}
BENCHMARK_CAPTURE(SaveThreeThousandProperties, AsText, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SaveThreeThousandProperties, ToDisk, true)->Unit(benchmark::kMillisecond)->UseRealTime();

}
