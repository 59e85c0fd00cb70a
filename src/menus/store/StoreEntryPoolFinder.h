#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/scene/SpawnPool.h"

// Hands the sections of the store the pool of their cards. On the store page.
class StoreEntryPoolFinder : public MonoSingleton<StoreEntryPoolFinder> {
public:
    SpawnPool& StoreEntrySpawnPool() const { return *m_storeEntrySpawnPool; }

private:
    Ref<SpawnPool> m_storeEntrySpawnPool; // authored

    DESCRIBE(StoreEntryPoolFinder, MonoSingleton<StoreEntryPoolFinder>, m_storeEntrySpawnPool)
};
