#include "menus/news/NewsfeedDailyCollectibleVisual.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "progress/collectables/DailyCollectibleReward.h"

REGISTER_TYPE(NewsfeedDailyCollectibleVisual);

void NewsfeedDailyCollectibleVisual::UpdateVisual(const DailyCollectibleReward& reward, int dayIndex, int timesAwarded,
                                                  bool isCurrent) {
    m_dayLabel->SetText(StringTable::Format("NEWSFEED_DAILY_COLLECTIBLE_DAY"_text, dayIndex + 1));
    m_dayLabel->SetColour(isCurrent ? m_currentDayTextColour : m_notCurrentDayTextColour);
    m_amountLabel->SetText(LanguageUtils::FormatNumber(reward.GetQuantity()));

    const bool isCards = reward.IsCardsReward();
    m_visualContentLoader.PlaceVisual(
        isCards ? *m_iconContainerCards : *m_iconContainerStoreEntry,
        {.storeEntryRequest = reward.GetRewardStoreEntry(), .scaleMultiplier = isCards ? CardsRewardVisualScale : 1},
        /*showQuantity=*/false);

    const bool isCompleted = timesAwarded > 0;
    m_completedTick->SetActive(isCompleted);
    m_amountLabel->SetEnabled(!isCompleted);
    m_highlightElement->SetActive(isCurrent);
    m_completedDayOverlay->SetActive(isCompleted && !isCurrent);
}
