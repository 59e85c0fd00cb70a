#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/effects/EffectProgress.h"

namespace ZoltVrisk::Server {

struct EffectNewsfeedArticleSaveData {
    bool NewsfeedArticleRead = false;

    DESCRIBE(EffectNewsfeedArticleSaveData, void, NewsfeedArticleRead)
};

// An article of the newsfeed: a headline with a text, or a template of the event's bundle. The event does not end while
// it is being read.
class EventEffectNewsfeedArticle : public NetworkEventEffect<GameServerAPI::EventEffectNewsfeedArticle>,
                                   public IEventEffectNewsfeedArticle {
public:
    bool CanEventProgressToNextState(EventStatus, EventStatus next) const override {
        return next != EventStatus::Ended || !ArticleInUse();
    }

    Ref<Object> GenerateArticlePrefab() override;
    int ArticleWeighting() const override { return EffectNetworkData().weighting; }
    bool ArticleHasBeenRead() const override; // also where there is nothing to read
    void SetArticleRead() override;

private:
    void OnEffectUpdated(EffectUpdateType type) override;
    std::string SerialiseEffectProgress() override { return m_articleSaveData.Text(); }

    // At most one of the two is there.
    const GameServerAPI::GenericAnnouncement* Announcement() const;
    Ref<Object> CustomTemplate() const;

    EffectProgress<EffectNewsfeedArticleSaveData> m_articleSaveData;
};

}

using ZoltVrisk::Server::EventEffectNewsfeedArticle;
