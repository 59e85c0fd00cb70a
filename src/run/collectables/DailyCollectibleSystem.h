#pragma once
#include "core/systems/ISystem.h"

// Lays the collectibles of the day on the track. A system of the application.
// Stand-in: there are none.
class DailyCollectibleSystem : public PlainSystem {
public:
    bool IsRewardDue() const { return false; }

    struct ItemData {
        Ref<Object> collectibleTemplate;
    };
    bool CanSpawnTrackItem(float /*trackDistance*/) const { return false; }
    ItemData GetNextItemDataToSpawn() const { return {}; }
    void OnTrackItemSpawned(Object& /*item*/, const ItemData&, float /*trackDistance*/) {}
};
