#include "menus/news/NewsfeedDailyCollectible.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "menus/news/NewsfeedDailyCollectibleVisual.h"
#include "progress/collectables/DailyCollectibleSystem.h"

REGISTER_TYPE(NewsfeedDailyCollectible);

void NewsfeedDailyCollectible::SetTitleText(std::string_view text) { m_eventTitle->SetText(text); }
void NewsfeedDailyCollectible::SetHintText(std::string_view text) { m_hint->SetText(text); }
void NewsfeedDailyCollectible::SetTimeRemaining(std::string_view text) { m_timeRemaining->SetText(text); }

void NewsfeedDailyCollectible::SetCollectibleSprites(std::span<const Ref<Sprite>> sprites) {
    if (sprites.size() != m_collectibleItemImages.size()) return;
    for (std::size_t i = 0; i < sprites.size(); ++i) m_collectibleItemImages[i]->SetSprite(sprites[i]);
}

void NewsfeedDailyCollectible::SetDailyRewards(std::span<const std::shared_ptr<DailyCollectibleReward>> rewards,
                                               int currentDay) {
    RemoveRows();
    const Ref<DailyCollectibleSystem> collectibles = ProcessManager::GetSystem<DailyCollectibleSystem>();
    for (int day = 0; day < std::ssize(rewards); ++day) {
        NewsfeedDailyCollectibleVisual& row = CopyOf(*m_rewardEntryPrefab, m_rewardEntryContent);
        row.UpdateVisual(*rewards[day], day, collectibles->TimesAwardedForDay(day), day == currentDay);
        m_rewardVisuals.push_back(row);
    }
    if (!rewards.empty())
        m_scrollRect->SetPosition(Axis::Vertical, Clamp01(1 - float(currentDay) / float(rewards.size())));
}

void NewsfeedDailyCollectible::RemoveRows() {
    for (const Ref<NewsfeedDailyCollectibleVisual> row : std::exchange(m_rewardVisuals, {}))
        if (row) row->GetObject().Destroy();
}
