#pragma once
#include "core/systems/ISystem.h"
#include "run/collectables/DailyCollectibleTrackItem.h"

// Decides where today's remaining collectibles appear on the track. Pulls the nearest one to the runner, so that the
// player can't miss it. Registered as a system.
class DailyCollectibleTrackSpawner : public PlainSystem {
public:
    using ItemData = DailyCollectibleTrackItem::ItemData;

    DailyCollectibleTrackSpawner();

    // Returns true if the next item is due at this distance. Then the caller must place GetNextItemToSpawn() and call
    // OnTrackItemSpawned().
    bool CanSpawnTrackItem(float trackDistance);
    ItemData GetNextItemToSpawn() const;
    Ref<Object> PoolTemplateOf(const DailyCollectibleItemData& item) const;
    void OnTrackItemSpawned(Ref<DailyCollectibleTrackItem> item, ItemData data);

    std::optional<float> GetNextApproximateSpawnDistance() const;
    float LastSpawnDistance() const { return m_lastSpawnDistance; }

private:
    struct Turn {
        int item;
        float gap; // distance from the previous item
    };

    void Initialise();
    void Update();
    void Shutdown();
    void TakeItems();
    void SetupFromNewData(const DailyCollectibleData& data);
    void CleanUp();
    // Chooses a new order for today's collectibles, and new distances between them.
    void SetupItemSpawnParameters();
    void OnTrackItemCollected(const DailyCollectibleTrackItem& item);
    void Event_DailyCollectibleTrackItemCollected(const DailyCollectibleTrackItem& item);

    std::span<const DailyCollectibleItemData> Items() const;
    int IndexOf(const DailyCollectibleItemData* item) const; // -1 if the item isn't in the list
    void CreateAllTrackSpawnPools();
    static Ref<Object> CreateTrackSpawnPool(Ref<Object> source);
    void DestroyAllTrackSpawnPools();
    std::vector<int> GenerateItemSpawnOrder() const;
    std::optional<int> GetNextValidSpawnIndex() const;
    void Attract(DailyCollectibleTrackItem& item, Vector3 bone, float frameTime);
    void ResetMagnetValues();

    DailyCollectibleData m_collectibleData;
    std::vector<Ref<Object>> m_poolTrackItems; // by item index; null if an item has no template

    std::vector<Turn> m_itemSpawnOrder;
    int m_spawnIndex = 0;
    float m_lastSpawnDistance = 0;
    PooledList<Ref<DailyCollectibleTrackItem>> m_spawnedTrackItems; // nearest first

    float m_itemAttractionTimeSeconds = 0, m_previousSquaredDistanceToPlayer = largestFloat;
};
