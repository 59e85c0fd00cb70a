#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/effects/EffectProgress.h"

namespace ZoltVrisk::Server {

struct EffectNewsfeedArticleSaveData {
    bool NewsfeedArticleRead = false;

    DESCRIBE(EffectNewsfeedArticleSaveData, void, NewsfeedArticleRead)
};

// An article of a live event in the newsfeed. The event can't end while the player reads the article.
class EventEffectNewsfeedArticle : public NetworkEventEffect<GameServerAPI::EventEffectNewsfeedArticle>,
                                   public IEventEffectNewsfeedArticle {
public:
    bool CanEventProgressToNextState(EventStatus, EventStatus next) const override {
        return next != EventStatus::Ended || !ArticleInUse();
    }

    Ref<Object> GenerateArticlePrefab() override;
    int ArticleWeighting() const override { return EffectNetworkData().weighting; }
    bool ArticleHasBeenRead() const override; // also true if there is no article
    void SetArticleRead() override;

private:
    void OnEffectUpdated(EffectUpdateType type) override;
    std::string SerialiseEffectProgress() override { return m_articleSaveData.Text(); }

    const GameServerAPI::GenericAnnouncement* Announcement() const; // the article's headline and text; may be null
    Ref<Object> CustomTemplate() const; // the live event's own template for the article; may be null

    EffectProgress<EffectNewsfeedArticleSaveData> m_articleSaveData;
};

}

using ZoltVrisk::Server::EventEffectNewsfeedArticle;
