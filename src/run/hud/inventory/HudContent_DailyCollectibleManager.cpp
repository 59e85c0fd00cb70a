#include "run/hud/inventory/HudContent_DailyCollectibleManager.h"
#include "core/systems/ProcessManager.h"
#include "progress/collectables/DailyCollectibleSystem.h"
#include "run/hud/inventory/HudContent_DailyCollectibleItem.h"

REGISTER_TYPE(HudContent_DailyCollectibleManager);

void HudContent_DailyCollectibleManager::OnEnable() {
    const DailyCollectibleSystem& daily = *ProcessManager::GetSystem<DailyCollectibleSystem>();
    const auto items = daily.GetTrackItemData();
    for (; m_dailyCollectibleItems.size() > items.size(); m_dailyCollectibleItems.pop_back())
        m_dailyCollectibleItems.back()->GetObject().Destroy();
    while (m_dailyCollectibleItems.size() < items.size())
        m_dailyCollectibleItems.emplace_back(CopyOf(*m_dailyCollectibleItemTemplate, m_itemParentTransform));
    for (int i = 0; i < std::ssize(items); ++i)
        m_dailyCollectibleItems[i]->ProvideContext(items[i], daily.HasBeenCollected(i));
}
