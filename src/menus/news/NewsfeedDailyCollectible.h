#pragma once

#include "core/Engine.h"
#include <memory>
#include <span>
#include <vector>

namespace engine {
class Image;
class ScrollView;
class Sprite;
class Text;
}
class DailyCollectibleReward;
class NewsfeedDailyCollectibleVisual;

// The newsfeed article about an event with daily items to collect. Shows the items, and a row for each day's reward.
class NewsfeedDailyCollectible : public Component {
public:
    void SetTitleText(std::string_view text);
    void SetHintText(std::string_view text);
    void SetTimeRemaining(std::string_view text);
    // Does nothing unless there are as many sprites as m_collectibleItemImages.
    void SetCollectibleSprites(std::span<const Ref<Sprite>> sprites);
    void SetDailyRewards(std::span<const std::shared_ptr<DailyCollectibleReward>> rewards, int currentDay);

protected:
    void OnDisable() override { RemoveRows(); }

private:
    void RemoveRows();

    std::vector<Ref<Image>> m_collectibleItemImages;
    Ref<Text> m_eventTitle, m_hint, m_timeRemaining;
    Ref<ScrollView> m_scrollRect;
    Ref<Object> m_rewardEntryContent;
    Ref<NewsfeedDailyCollectibleVisual> m_rewardEntryPrefab;

    std::vector<Ref<NewsfeedDailyCollectibleVisual>> m_rewardVisuals;

    DESCRIBE(NewsfeedDailyCollectible, Component, m_collectibleItemImages, m_eventTitle, m_hint, m_timeRemaining,
             m_scrollRect, m_rewardEntryContent, m_rewardEntryPrefab)
};
