#include "common/saves/PropertyStore.h"
#include "engine/io/Folders.h"
#include "services/server/cloudsave/SaveState.h"
#include "services/server/http/RESTClient.h"
#include "support/TemporaryFolder.h"
#include <benchmark/benchmark.h>

namespace {

std::vector<std::string> ThreeThousandNames() {
    std::vector<std::string> names;
    for (int i = 1; i < 3000; ++i) names.push_back(fmt::format("CharacterCardsOwned_{}", i));
    return names;
}

// Stores new values for all properties, as the systems do at each save. One value has characters beyond ASCII.
void StoreThreeThousand(std::span<const std::string> names, int value) {
    for (const std::string& name : names) PropertyStore::Store(name, ++value);
    PropertyStore::Store("BoostEventTitle", "春节");
}

void SaveThreeThousandProperties(benchmark::State& state, bool toDisk) {
    const TemporaryFolder folder;
    const World world;
    Folders::SetData(folder.Path());
    const std::vector<std::string> names = ThreeThousandNames();

    int saves = 0;
    for (auto _ : state) {
        StoreThreeThousand(names, ++saves);
        if (toDisk) PropertyStore::QuietSaveToFile();
        else benchmark::DoNotOptimize(PropertyStore::GetSaveContentsString());
    }
}
BENCHMARK_CAPTURE(SaveThreeThousandProperties, AsText, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SaveThreeThousandProperties, ToDisk, true)->Unit(benchmark::kMillisecond)->UseRealTime();

// Measures how long it takes to encode and sign a cloud save, up to the moment before it is sent.
void SignAnUploadOfThreeThousandProperties(benchmark::State& state) {
    const World world;
    StoreThreeThousand(ThreeThousandNames(), 0);
    for (auto _ : state) {
        const GameServerAPI::UpdateCloudSave upload{
            .saveState = SaveState::Encode(PropertyStore::GetSaveContentsString()), .accountId = "local"};
        RESTClient::PostSigned<GameServerAPI::UpdateCloudSaveResult>("", upload).Step();
    }
}
BENCHMARK(SignAnUploadOfThreeThousandProperties)->Unit(benchmark::kMillisecond)->Iterations(200);

}
