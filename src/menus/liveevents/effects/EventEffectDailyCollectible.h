#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventData.h"

namespace ZoltVrisk::Server {

// A set of things to find on the track each day, for that day's reward. The DailyCollectibleSystem plays it, and only
// one at a time: this effect hands it the items and rewards, saves the player's progress and writes the article. Its
// event lasts until a completed day has been paid.
class EventEffectDailyCollectible : public NetworkEventEffect<GameServerAPI::EventEffectDailyCollectible>,
                                    public IDailyCollectibleDataAdapter,
                                    public IEventEffectNewsfeedArticle {
public:
    bool IsInitialised() const override { return m_isInitialised; }
    bool HasEarnings() const override;
    bool CanEventProgressToNextState(EventStatus current, EventStatus next) const override;
    void OnParentEventAction(Event& event, EventActions action) override;
    void Update() override;
    bool PayFromSave(std::string& progress) const override;

    bool FillData(DailyCollectibleData& data) override;

    Ref<Object> GenerateArticlePrefab() override;
    int ArticleWeighting() const override { return EffectNetworkData().newsfeedWeighting; }
    bool ArticleHasBeenRead() const override;
    void SetArticleRead() override;

private:
    void OnEffectUpdated(EffectUpdateType type) override;
    std::string SerialiseEffectProgress() override;
    void RestoreProgression();
    void TakeData();
    bool CheckReady() const;
    void OnHandleProgressUpdate();

    void HandOverIfDue();
    void Release();
    bool IsPlayed() const;
    void PayIfDue();
    bool IsAnotherInProgress() const;

    const EventData::EffectDailyCollectibleData* Assets() const;
    std::shared_ptr<DailyCollectibleReward>
    ConvertFromEffectReward(const GameServerAPI::DailyCollectibleReward& entry) const;

    std::shared_ptr<DailyCollectibleProgression> m_progression;
    std::string m_progressionJson; // empty after a change
    bool m_isInitialised = false, m_isHandedOver = false;
    mutable bool m_waitUntilEffectCleanup = false; // it has held its event back
};

}

using ZoltVrisk::Server::EventEffectDailyCollectible;
