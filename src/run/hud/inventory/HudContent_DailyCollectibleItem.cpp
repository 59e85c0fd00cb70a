#include "run/hud/inventory/HudContent_DailyCollectibleItem.h"
#include "common/events/EventDispatch.h"
#include "engine/ui/Image.h"
#include "progress/collectables/DailyCollectibleData.h"
#include "run/collectables/DailyCollectibleTrackItem.h"

REGISTER_TYPE(HudContent_DailyCollectibleItem);

void HudContent_DailyCollectibleItem::OnCreate() {
    EventDispatch::RegisterInterest("DailyCollectibleTrackItemCollected", this,
                                    &HudContent_DailyCollectibleItem::Event_DailyCollectibleTrackItemCollected);
}

void HudContent_DailyCollectibleItem::ProvideContext(const DailyCollectibleItemData& item, bool collected) {
    m_identifier = item.identifier;
    m_emptyImage->SetSprite(item.topBarHUDShadow);
    m_fillImage->SetSprite(item.topBarHUDCollected);
    SetCollectionState(collected);
}

void HudContent_DailyCollectibleItem::SetCollectionState(bool collected) {
    m_fillImage->GetObject().SetActive(collected);
}

void HudContent_DailyCollectibleItem::Event_DailyCollectibleTrackItemCollected(const DailyCollectibleTrackItem& item) {
    if (item.GetParentItemData() && item.GetParentItemData()->identifier == m_identifier) SetCollectionState(true);
}
