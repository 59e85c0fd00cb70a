#include "meta/characters/ContentRequirements.h"
#include "common/bundles/AssetManager.h"
#include "common/events/EventDispatch.h"
#include "run/enemies/EnemyGenerator.h"

REGISTER_TYPE(ContentRequirements);

namespace {

const std::string defaultAudio = "default_audio";

}

Routine ContentRequirements::LoadContentSet(std::string id, TrackZone zone) {
    m_isDone = false;
    m_error.clear();
    if (ShouldLoadContentSet(id, zone)) co_await LoadDefaultSet();
    if (m_error.empty()) m_activeContentSetID = std::move(id); // else the next run tries again
    m_isDone = true;
    EventDispatch::GenerateEvent("OnContentSetLoaded");
}

Routine ContentRequirements::LoadDefaultSet() {
    std::vector<Ref<Object>> enemies;
    for (const std::string& bundle : m_enemyBundles)
        if (const Ref<Object> enemy = co_await LoadTemplate(bundle)) enemies.push_back(enemy);
    if (!enemies.empty()) Scene::FindFirst<EnemyGenerator>()->CreatePools(enemies);

    if (GetObject().FirstChild()) co_return; // the sounds came with an earlier try
    if (const Ref<Object> sounds = co_await LoadTemplate(defaultAudio)) sounds->Copy(GetObject());
}

// The template that is named like its bundle. What is missing is added to the error.
RoutineOf<Ref<Object>> ContentRequirements::LoadTemplate(std::string bundle) {
    const Ref<AssetManager> assets = AssetManager::Instance();
    if (assets->GetBundleAvailability(bundle) != AssetManager::BundleAssetLocations::None) {
        assets->LoadBundle(bundle);
        co_await assets->WaitForAllBundlesToLoad();
    }
    const Ref<Object> loaded =
        assets->IsBundleLoaded(bundle) ? assets->LoadAsset<Object>(bundle, bundle, true) : nullptr;
    if (!loaded) m_error += fmt::format("{}There is no template {}", m_error.empty() ? "" : "\n", bundle);
    co_return loaded;
}
