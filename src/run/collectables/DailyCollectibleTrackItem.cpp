#include "run/collectables/DailyCollectibleTrackItem.h"
#include "common/events/EventDispatch.h"
#include "run/collectables/EventCollectable.h"

REGISTER_TYPE(DailyCollectibleTrackItem);
DOWNLOADABLE(DailyCollectibleTrackItem);

void DailyCollectibleTrackItem::Initialise() {
    m_collectibleHeight = m_dailyCollectibleTrackItemHeight;
    SpawnedCollectibleObject::Initialise();
}

void DailyCollectibleTrackItem::NotifyCollection() {
    EventDispatch::GenerateEvent("DailyCollectibleTrackItemCollected", *this);
    EventCollectable::Celebrate(m_parentItemData ? m_parentItemData->collectionSFX : nullptr);
    SpawnedCollectibleObject::NotifyCollection();
}
