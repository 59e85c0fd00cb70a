#pragma once
#include "core/Engine.h"
#include "engine/scene/SpawnPool.h"

// The object pool of one zone. It has a list of templates by name, and loads them from the bundles only while the zone
// is in use.
class SpawnPoolDynamic : public SpawnPool {
public:
    struct PrefabDesc {
        std::string name;
        int preloadAmount = 1;
        bool overrideAssetBundle = false; // true: load from overrideAssetBundleName; false: from any loaded bundle
        std::string overrideAssetBundleName;
        bool limitInstances = false;
        int limitAmount = 100;
        bool limitFIFO = false, cullDespawned = false, logMessages = false;

        DESCRIBE(PrefabDesc, void, name, preloadAmount, overrideAssetBundle, overrideAssetBundleName, limitInstances,
                 limitAmount, limitFIFO, cullDespawned, logMessages)
    };

    std::span<const PrefabDesc> Descs() const { return m_prefabDescriptions; }

    // Loads the templates and fills the pool.
    Routine Load();
    // Empties the pool, and destroys instances that were not returned. Start this routine on another component, because
    // Unload() stops all routines of the pool.
    Routine Unload();

private:
    std::vector<PrefabDesc> m_prefabDescriptions;

    DESCRIBE(SpawnPoolDynamic, SpawnPool, m_prefabDescriptions)
};
