#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
}
class DailyCollectibleTrackItem;
struct DailyCollectibleItemData;

// The icon of one daily collectible in the run's top bar: a shadow, which is filled when the item is picked up.
class HudContent_DailyCollectibleItem : public Component {
public:
    void ProvideContext(const DailyCollectibleItemData& item, bool collected);
    void SetCollectionState(bool collected);

protected:
    void OnCreate() override;

private:
    void Event_DailyCollectibleTrackItemCollected(const DailyCollectibleTrackItem& item);

    Ref<Image> m_emptyImage, m_fillImage;
    std::string m_identifier;

    DESCRIBE(HudContent_DailyCollectibleItem, Component, m_emptyImage, m_fillImage)
};
