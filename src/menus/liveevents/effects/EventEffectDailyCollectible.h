#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventData.h"

namespace ZoltVrisk::Server {

// A live event in which the player collects items on the track each day, for that day's reward. The
// DailyCollectibleSystem runs one such event at a time.
class EventEffectDailyCollectible : public NetworkEventEffect<GameServerAPI::EventEffectDailyCollectible>,
                                    public IDailyCollectibleDataAdapter,
                                    public IEventEffectNewsfeedArticle {
public:
    bool IsInitialised() const override { return m_isInitialised; }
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
    std::string m_progressionJson; // m_progression as JSON; cleared when m_progression changes
    bool m_isInitialised = false, m_isHandedOver = false;
    mutable bool m_waitUntilEffectCleanup = false; // true while another event of the same kind must end first
};

}

using ZoltVrisk::Server::EventEffectDailyCollectible;
