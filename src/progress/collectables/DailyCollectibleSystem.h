#pragma once
#include "core/systems/ISystem.h"
#include "progress/collectables/DailyCollectibleData.h"

// Runs the live event in which a set of items is to be collected on the track each day, for that day's reward. A run
// never sees its items or its day change: news from the event, and midnight, wait for its end. A system of the
// application.
class DailyCollectibleSystem : public PlainSystem {
public:
    using Reward = std::shared_ptr<DailyCollectibleReward>;

    DailyCollectibleSystem();

    // For the event
    void HandleDailyCollectibleDataAcquire(Ref<IDailyCollectibleDataAdapter> adapter, bool loadedFromSave);
    void HandleDailyCollectibleDataUpdate(IDailyCollectibleDataAdapter& adapter);
    void HandleDataDestroy();
    // The reward of a completed day, with its dialog. The event may be over.
    void PayAtHome(IDailyCollectibleDataAdapter& adapter);

    // The items to be found, for the track; none while there is no event.
    const DailyCollectibleData* Items() const { return m_currentData ? &*m_currentData : nullptr; }
    Listeners<>& OnItemsChanged() { return m_onItemsChanged; }
    void ItemPickedUp(std::string_view identifier);

    // For screens. Without an event all is empty, none, 0 or false.
    std::span<const DailyCollectibleItemData> GetTrackItemData() const;
    bool HasBeenCollected(int index) const;
    bool CurrentDayComplete() const;
    bool IsRewardDue() const;
    Reward GetReward() const;
    Ref<Object> GetRewardFlowPrefab() const;
    // The day counts as rewarded afterwards, even if its reward could not be given.
    void CollectDailyReward();
    std::span<const Reward> GetAllRewards() const;
    int RewardedScheduleDays() const;
    int TimesAwardedForDay(int day) const;
    bool AwardsCardsForCharacter(std::string_view characterID) const;

private:
    // An event that has begun while the last one waits to be cleaned up.
    struct WaitingEvent {
        Ref<IDailyCollectibleDataAdapter> adapter;
        bool loadedFromSave = false;
    };

    void Initialise();
    void Shutdown();
    void Event_OnApplicationFocus(bool gained);

    static bool CanRebuildTrack();
    static void AttemptTrackRebuild();
    static std::optional<DailyCollectibleData> DataFrom(IDailyCollectibleDataAdapter& adapter);
    bool Acquire(IDailyCollectibleDataAdapter& adapter, bool loadedFromSave);
    void ResetForRunEnd();
    void TransitionToUpdatedData();
    void HandleDataCleanup();
    bool HandleDailyProgression(); // true if a new day has begun
    static Reward RewardOf(const DailyCollectibleData& data);
    static void Pay(const DailyCollectibleData& data);

    std::optional<DailyCollectibleData> m_currentData, m_newData; // each has a progression
    bool m_dataCleanupPending = false;
    WaitingEvent m_waitingEvent;
    Listeners<> m_onItemsChanged;
};
