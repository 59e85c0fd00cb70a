#pragma once
#include "progress/collectables/DailyCollectibleData.h"
#include "run/track/objects/SpawnedCollectibleObject.h"

// One of the day's collectibles on the track. When it is collected, it raises "DailyCollectibleTrackItemCollected" with
// itself as the argument.
class DailyCollectibleTrackItem : public SpawnedCollectibleObject {
public:
    using ItemData = std::shared_ptr<const DailyCollectibleItemData>;

    const ItemData& GetParentItemData() const { return m_parentItemData; }
    void SetParentItemData(ItemData data) { m_parentItemData = std::move(data); }
    void NotifyCollection() override;

protected:
    void Initialise() override;

private:
    float m_dailyCollectibleTrackItemHeight = 2; // how high the item floats above the position where it is placed

    ItemData m_parentItemData;

    DESCRIBE(DailyCollectibleTrackItem, SpawnedCollectibleObject, m_dailyCollectibleTrackItemHeight)
};
