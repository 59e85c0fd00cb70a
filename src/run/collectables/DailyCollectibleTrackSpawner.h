#pragma once
#include "core/systems/ISystem.h"
#include "run/collectables/DailyCollectibleTrackItem.h"

// Decides where on the track today's missing collectibles stand, and pulls the nearest into the runner, so that none is
// missed. A system of the application.
class DailyCollectibleTrackSpawner : public PlainSystem {
public:
    using ItemData = DailyCollectibleTrackItem::ItemData;

    DailyCollectibleTrackSpawner();

    // The track asks in this order.
    bool CanSpawnTrackItem(float trackDistance);
    ItemData GetNextItemToSpawn() const;
    Ref<Object> PoolTemplateOf(const DailyCollectibleItemData& item) const;
    void OnTrackItemSpawned(Ref<DailyCollectibleTrackItem> item, ItemData data);

    std::optional<float> GetNextApproximateSpawnDistance() const;
    float LastSpawnDistance() const { return m_lastSpawnDistance; }

private:
    struct Turn {
        int item;
        float gap; // before it
    };

    void Initialise();
    void Update();
    void Shutdown();
    void TakeItems();
    void SetupFromNewData(const DailyCollectibleData& data);
    void CleanUp();
    void SetupItemSpawnParameters(); // a new order and new gaps, for a new run
    void OnTrackItemCollected(const DailyCollectibleTrackItem& item);
    void Event_DailyCollectibleTrackItemCollected(const DailyCollectibleTrackItem& item);

    std::span<const DailyCollectibleItemData> Items() const;
    int IndexOf(const DailyCollectibleItemData* item) const; // -1 for a stranger
    void CreateAllTrackSpawnPools();
    static Ref<Object> CreateTrackSpawnPool(Ref<Object> source);
    void DestroyAllTrackSpawnPools();
    std::vector<int> GenerateItemSpawnOrder() const;
    std::optional<int> GetNextValidSpawnIndex() const;
    void Attract(DailyCollectibleTrackItem& item, Vector3 bone, float frameTime);
    void ResetMagnetValues();

    DailyCollectibleData m_collectibleData;
    std::vector<Ref<Object>> m_poolTrackItems; // by item; none where it has no template

    std::vector<Turn> m_itemSpawnOrder;
    int m_spawnIndex = 0;
    float m_lastSpawnDistance = 0;
    PooledList<Ref<DailyCollectibleTrackItem>> m_spawnedTrackItems; // the nearest first

    float m_itemAttractionTimeSeconds = 0, m_previousSquaredDistanceToPlayer = largestFloat;
};
