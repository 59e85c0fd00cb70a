#include "run/track/pacing/SpawnPoolDynamic.h"
#include "common/bundles/AssetManager.h"
#include "core/logging/QVOutput.h"
#include "run/track/pacing/FrameTimeSentinal.h"

REGISTER_TYPE(SpawnPoolDynamic);

Routine SpawnPoolDynamic::Load() {
    if (!Instances().empty()) QVOutput::LogError("Spawn pool dynamic: {0} is already populated", PoolName());
    for (const PrefabDesc& desc : m_prefabDescriptions) {
        const std::string_view bundle = desc.overrideAssetBundle ? desc.overrideAssetBundleName : std::string_view();
        const Ref<Object> source = AssetManager::Instance()->LoadObject<Object>(desc.name, bundle);
        if (PoolFrameTimeSentinal::IsFramerateImportant()) co_await NextFrame();

        if (source)
            AddSubPool({source, desc.preloadAmount, desc.limitInstances, desc.limitAmount, desc.limitFIFO,
                        desc.cullDespawned, desc.logMessages});
        else QVOutput::LogError("Spawn pool dynamic: {0} failed to load game object: {1}", PoolName(), desc.name);
        if (PoolFrameTimeSentinal::IsFramerateImportant()) co_await NextFrame();
    }
}

Routine SpawnPoolDynamic::Unload() {
    StopRoutines();
    for (const Ref<Object>& source : Templates()) {
        if (source) RemoveSubPool(source->Name());
        if (PoolFrameTimeSentinal::IsFramerateImportant()) co_await NextFrame();
    }
    Clear(); // destroys the remaining instances, whose templates no longer exist
}
