/*
 * Opens the input as an asset bundle, directly or after a trip through a cache file, and loads
 * every entry of a bundle that is accepted.
 */
#include "engine/assets/BundleCache.h"
#include "engine/io/Files.h"
#include "engine/scene/Scene.h"
#include "fuzz/Fuzz.h"

using namespace engine;

static void LoadEverything(std::string bytes) {
    const Ref<AssetBundle> bundle = AssetBundle::Open(std::move(bytes)).value_or(nullptr);
    if (!bundle) return;
    for (const BundleEntry& entry : bundle->Entries()) {
        bundle->Load(entry);
        if (entry.kind != BundleEntry::Kind::Scene) continue;
        // The scene must exist before the bundle can fill it, and it is closed before the bundle
        // is unloaded.
        Scene& scene = Scene::Open(std::string(entry.name));
        bundle->Fill(scene, entry);
        scene.Close();
    }
    bundle->Unload();
}

FUZZ_TARGET(bundle) { LoadEverything(std::string(input)); }

FUZZ_TARGET(bundle_cache) {
    const std::string file = BundleCache::FileOf("http://server/fair", {0, 1});
    if (!Files::Write(file, input)) return;
    if (std::optional<std::string> bytes = BundleCache::Read(file)) LoadEverything(std::move(*bytes));
}
