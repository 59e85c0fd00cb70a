#pragma once
#include "core/Engine.h"
#include "engine/scene/SpawnPool.h"

// The pool of one zone: it knows its templates by name, and is filled from the bundles only while that zone is in use.
class SpawnPoolDynamic : public SpawnPool {
public:
    struct PrefabDesc {
        std::string name;
        int preloadAmount = 1;
        bool overrideAssetBundle = false; // else it comes from any bundle that is loaded
        std::string overrideAssetBundleName;
        bool limitInstances = false;
        int limitAmount = 100;
        bool limitFIFO = false, cullDespawned = false, logMessages = false;

        DESCRIBE(PrefabDesc, void, name, preloadAmount, overrideAssetBundle, overrideAssetBundleName, limitInstances,
                 limitAmount, limitFIFO, cullDespawned, logMessages)
    };

    std::span<const PrefabDesc> Descs() const { return m_prefabDescriptions; }

    // Await these in a routine of somebody else: Unload stops those of the pool. Either may be cut short at any wait.
    Routine Load();
    Routine Unload(); // destroys the instances that are handed out too

private:
    std::vector<PrefabDesc> m_prefabDescriptions;

    DESCRIBE(SpawnPoolDynamic, SpawnPool, m_prefabDescriptions)
};
