#pragma once
#include "core/Engine.h"

class HudContent_DailyCollectibleItem;

// Keeps an icon for each of the day's collectibles in the run's top bar, and brings them up to date whenever it shows.
class HudContent_DailyCollectibleManager : public Component {
protected:
    void OnEnable() override;

private:
    // Authored
    Ref<HudContent_DailyCollectibleItem> m_dailyCollectibleItemTemplate;
    Ref<Object> m_itemParentTransform;

    std::vector<Ref<HudContent_DailyCollectibleItem>> m_dailyCollectibleItems;

    DESCRIBE(HudContent_DailyCollectibleManager, Component, m_dailyCollectibleItemTemplate, m_itemParentTransform)
};
