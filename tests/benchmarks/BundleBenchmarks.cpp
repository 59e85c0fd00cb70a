/*
 * Measures how long it takes to read a large bundle from the disk and load its assets. The bundle
 * is built once, from many small texts, and written to a temporary folder. Each pass then opens it
 * in a new World.
 */
#include "engine/Engine.h"
#include "engine/assets/AssetBundle.h"
#include "engine/io/Files.h"
#include "support/TemporaryFolder.h"
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// Returns a bundle of 10 MB with 20,000 assets.
std::string LargeBundle() {
    const std::string body = EncodeAuthored(Authored::Map({Authored::Text(std::string(420, 'x'), "m_bytes")}));
    // A deque leaves references to its elements valid when it grows at the end; a vector could
    // move the name while the path is added.
    std::deque<std::string> texts;
    BundleContents contents{"large"};
    for (int i = 0; i < 20'000; ++i) {
        const std::string& name = texts.emplace_back(fmt::format("Text{}", i));
        const std::string& path = texts.emplace_back(fmt::format("texts/text{}.txt", i));
        contents.entries.push_back({BundleEntry::Kind::Asset, path, name, "TextAsset", body});
    }
    return EncodeBundle(contents);
}

// Measures reading a bundle's file and loading every asset in it.
void LoadingABundle(benchmark::State& state) {
    const TemporaryFolder folder;
    Files::Write(folder / "large", LargeBundle()).value();
    std::optional<World> world;
    for (auto _ : state) {
        state.PauseTiming();
        // Replacing the World also destroys the former one, so this stays outside the measured
        // time.
        world.emplace();
        state.ResumeTiming();
        const Ref<AssetBundle> bundle = AssetBundle::Open(Files::Read(folder / "large").value()).value();
        for (const std::string& path : bundle->AssetPaths())
            benchmark::DoNotOptimize(bundle->Load<Asset>(path)->Name().size());
    }
}
BENCHMARK(LoadingABundle)->Unit(benchmark::kMillisecond);

}
