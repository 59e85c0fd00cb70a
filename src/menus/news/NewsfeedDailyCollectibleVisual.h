#pragma once

#include "progress/store/pictures/VisualContentLoader.h"

namespace engine {
class Text;
}
class DailyCollectibleReward;

// A row of NewsfeedDailyCollectible. Shows the reward of one day, and whether that day is today or completed.
class NewsfeedDailyCollectibleVisual : public Component {
public:
    static constexpr float CardsRewardVisualScale = 0.7f;

    void UpdateVisual(const DailyCollectibleReward& reward, int dayIndex, int timesAwarded, bool isCurrent);

protected:
    void OnDisable() override { m_visualContentLoader.Unload(); }

private:
    Ref<Text> m_dayLabel, m_amountLabel;
    Ref<Object> m_iconContainerStoreEntry, m_iconContainerCards;
    Ref<Object> m_completedTick, m_highlightElement, m_completedDayOverlay;
    Colour m_currentDayTextColour, m_notCurrentDayTextColour;

    VisualContentLoader m_visualContentLoader;

    DESCRIBE(NewsfeedDailyCollectibleVisual, Component, m_dayLabel, m_amountLabel, m_iconContainerStoreEntry,
             m_iconContainerCards, m_completedTick, m_highlightElement, m_completedDayOverlay, m_currentDayTextColour,
             m_notCurrentDayTextColour)
};
