#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include "progress/collectables/CollectableSpacing.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/effects/EffectProgress.h"
#include "progress/store/StorePurchases.h"

class EventCollectable;

namespace ZoltVrisk::Server {

struct TrackProgressData {
    int m_numCollected = 0, m_nrRaces = 0;

    DESCRIBE(TrackProgressData, void, m_numCollected, m_nrRaces)
};

// A task of a live event: the player collects a number of tokens on the track. Also schedules notifications for the
// start and the end of the event.
class EventEffectTrackCollection : public NetworkEventEffect<GameServerAPI::EventEffectTrackCollection>,
                                   public IEventEffectProgress {
public:
    bool IsActive(EventStatus status) const override;
    void OnParentEventAction(Event& event, EventActions action) override;

    double Progress() const override { return m_progress->m_numCollected; }
    double Total() const override { return EffectNetworkData().numToCollect; }
    std::string ProgressString() const override;
    int CurrentSpringSectionProgress() const override { return m_collectedInSection; }
    double RaceSessionProgress() const override { return m_collectedInRace; }
    bool EffectActiveDuringLastRace() const override { return m_activeDuringLastRace; }
    int Steps() const override { return m_progress->m_nrRaces; }

    Ref<Texture> DisplayIcon() const;
    CollectableSpacing GetCurrentDistanceParameters() const;
    Ref<Object> GetRandomCollectibleToSpawn() const; // a template that has a spawn pool, or null

private:
    void OnEffectUpdated(EffectUpdateType type) override;
    std::string SerialiseEffectProgress() override { return m_progress.Text(); }
    void SetUp();
    void TakeNewData();
    void Complete();

    void CreateTrackSpawnPools();
    void DestroyTrackSpawnPools();
    bool CheckAllRewardsOwned() const;
    void HandleNewReward(const StoreEntry& entry);
    void HandleEventLocalNotifications() const;

    void Event_EventCollectibleCollected(const EventCollectable&);
    void Event_OnNewGameStarted();
    void Event_OnSpringEnd() { m_collectedInSection = 0; }
    void Event_OnGameFinished();
    void Event_OnPlayerRewarded(const StoreEntry* entry);
    void Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result result);
    void Event_RefreshCarousel();

    EffectProgress<TrackProgressData> m_progress;
    int m_collectedInRace = 0, m_collectedInSection = 0;
    bool m_activeDuringLastRace = false, m_eventHasInitialised = false;

    // Inactive copies of the token templates of this live event. Each copy has its own spawn pool.
    std::vector<Ref<Object>> m_tokens;
    Ref<const EventData> m_tokensMadeFrom;
};

}

using ZoltVrisk::Server::EventEffectTrackCollection;
