#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/scene/SpawnPool.h"

// Provides the pool of cards for all sections of the store page. Lives on that page.
class StoreEntryPoolFinder : public MonoSingleton<StoreEntryPoolFinder> {
public:
    SpawnPool& StoreEntrySpawnPool() const { return *m_storeEntrySpawnPool; }

private:
    Ref<SpawnPool> m_storeEntrySpawnPool;

    DESCRIBE(StoreEntryPoolFinder, MonoSingleton<StoreEntryPoolFinder>, m_storeEntrySpawnPool)
};
