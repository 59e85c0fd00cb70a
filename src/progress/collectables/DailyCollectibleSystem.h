#pragma once
#include "core/systems/ISystem.h"
#include "progress/collectables/DailyCollectibleData.h"

// Runs the live event in which the player gets a daily reward for finding all items on the track. New data takes effect
// only after the current run. Application-wide system.
class DailyCollectibleSystem : public PlainSystem {
public:
    using Reward = std::shared_ptr<DailyCollectibleReward>;

    DailyCollectibleSystem();

    // Starts a live event with daily collectibles. `adapter` provides the event's data. If a run still uses the
    // previous event's data, the new event starts after that run.
    void HandleDailyCollectibleDataAcquire(Ref<IDailyCollectibleDataAdapter> adapter, bool loadedFromSave);
    void HandleDailyCollectibleDataUpdate(IDailyCollectibleDataAdapter& adapter);
    void HandleDataDestroy();
    // Gives the reward for a completed day and shows its dialog, even if the event is already over.
    void PayAtHome(IDailyCollectibleDataAdapter& adapter);

    // The current event's data, from which the track gets its items. Null without an event.
    const DailyCollectibleData* Items() const { return m_currentData ? &*m_currentData : nullptr; }
    Listeners<>& OnItemsChanged() { return m_onItemsChanged; }
    void ItemPickedUp(std::string_view identifier);
    // True if the items or the day have changed since the next run's track was generated.
    bool IsTrackOutdated() const { return m_dataCleanupPending || m_newData || IsNextDayDue(); }

    std::span<const DailyCollectibleItemData> GetTrackItemData() const;
    bool HasBeenCollected(int index) const;
    bool CurrentDayComplete() const;
    bool IsRewardDue() const;
    Reward GetReward() const;
    Ref<Object> GetRewardFlowPrefab() const;
    // Gives the reward that is due. The day counts as rewarded even if the reward could not be given.
    void CollectDailyReward();
    std::span<const Reward> GetAllRewards() const;
    int RewardedScheduleDays() const;
    int TimesAwardedForDay(int day) const;
    bool AwardsCardsForCharacter(std::string_view characterID) const;

private:
    // An event that has begun while a run still uses the data of the previous event.
    struct WaitingEvent {
        Ref<IDailyCollectibleDataAdapter> adapter;
        bool loadedFromSave = false;
    };

    void Initialise();
    void Shutdown();
    void Event_OnApplicationFocus(bool gained);
    void Event_MainMenuActive();

    static bool CanRebuildTrack();
    static void AttemptTrackRebuild();
    static std::optional<DailyCollectibleData> DataFrom(IDailyCollectibleDataAdapter& adapter);
    bool Acquire(IDailyCollectibleDataAdapter& adapter, bool loadedFromSave);
    void ResetForRunEnd();
    void TransitionToUpdatedData();
    void HandleDataCleanup();
    bool IsNextDayDue() const;
    // On a new date, starts the live event's next day: the player must find all items again. Returns true if a day was
    // started.
    bool HandleDailyProgression();
    static Reward RewardOf(const DailyCollectibleData& data);
    static void Pay(const DailyCollectibleData& data);

    std::optional<DailyCollectibleData> m_currentData, m_newData; // their `progression` is never null
    bool m_dataCleanupPending = false;
    WaitingEvent m_waitingEvent;
    Listeners<> m_onItemsChanged;
};
