#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
}
class DailyCollectibleTrackItem;
struct DailyCollectibleItemData;

// One of the day's collectibles in the run's top bar: its shadow, which fills when it is picked up.
class HudContent_DailyCollectibleItem : public Component {
public:
    void ProvideContext(const DailyCollectibleItemData& item, bool collected);
    void SetCollectionState(bool collected);

protected:
    void OnCreate() override;

private:
    void Event_DailyCollectibleTrackItemCollected(const DailyCollectibleTrackItem& item);

    Ref<Image> m_emptyImage, m_fillImage; // authored
    std::string m_identifier;

    DESCRIBE(HudContent_DailyCollectibleItem, Component, m_emptyImage, m_fillImage)
};
