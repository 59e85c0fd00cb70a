#pragma once
#include "core/Engine.h"

class HudContent_DailyCollectibleItem;

// Shows an icon for each daily collectible in the run's top bar. Updates the icons whenever it is enabled.
class HudContent_DailyCollectibleManager : public Component {
protected:
    void OnEnable() override;

private:
    Ref<HudContent_DailyCollectibleItem> m_dailyCollectibleItemTemplate;
    Ref<Object> m_itemParentTransform;

    std::vector<Ref<HudContent_DailyCollectibleItem>> m_dailyCollectibleItems;

    DESCRIBE(HudContent_DailyCollectibleManager, Component, m_dailyCollectibleItemTemplate, m_itemParentTransform)
};
