#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

class DailyCollectibleReward;

// How far the player has come in one event of daily collectibles: today's items, and his day in the schedule of
// rewards. It also notices one who gets through the days faster than the calendar. Its event keeps it as a JSON record.
class DailyCollectibleProgression {
public:
    using Flags = std::vector<std::optional<bool>>; // a list of plain ones cannot be described

    DailyCollectibleProgression() = default;
    DailyCollectibleProgression(std::string eventName, std::string eventUniqueID)
        : m_eventName(std::move(eventName)), m_eventUniqueID(std::move(eventUniqueID)) {}

    // For its event. The callback comes after each change, for saving.
    void InitialiseProgressionUpdateCallback(Callback<void()> callback) { m_progressionUpdateCallback = callback; }
    void InitialiseCollectibleState(int count) { m_collectedCollectibles.assign(std::max(count, 0), false); }
    void InitialiseNumberOfDays(int days, int cheatThreshold);
    void HandleCollectibleUpdate(int count);
    void HandleRewardScheduleUpdate(int days, int cheatThreshold);

    const std::string& EventID() const { return m_eventUniqueID; }
    const std::string& EventName() const { return m_eventName; }
    bool NewsfeedArticleRead() const { return m_newsfeedArticleRead; }
    void SetArticleRead();

    // Today's items
    const Flags& CollectedCollectibles() const { return m_collectedCollectibles; }
    bool HasBeenCollected(int index) const { return IsItem(index) && m_collectedCollectibles[index] == true; }
    bool IsDayComplete() const {
        return std::ranges::all_of(m_collectedCollectibles, [](auto item) { return item == true; });
    }
    // Whether he has ever found an item.
    bool HasBegun() const {
        return m_currentDayIndex > 0 || m_totalNonCheatRewardsReceived > 0 ||
               std::ranges::count(m_collectedCollectibles, true) > 0;
    }
    void SetCollected(int index);
    void ResetCollectionProgress();

    // The schedule
    int CurrentDayIndex() const { return m_currentDayIndex; }
    int NumberOfDays() const { return m_numberOfDays; }
    int NumberRewardedScheduleDays() const { return m_totalNonCheatRewardsReceived; }
    int TimesDayHasBeenRewarded(int dayIndex) const;
    bool HasAwardedCurrentDayAward() const { return m_awardedCurrentDayReward; }
    bool IsRewardDue() const { return IsDayComplete() && !m_awardedCurrentDayReward; }
    void SetAwardedCurrentDayReward(std::string_view rewardId);
    // What the completed day is worth, so that it can be paid without its event.
    void NoteReward(const DailyCollectibleReward& reward);
    std::shared_ptr<DailyCollectibleReward> NotedReward() const; // or none
    void ResetRewardCollectionStatus();
    bool AdvanceRewardScheduleDay(); // true if the schedule has begun anew
    bool ShouldAwardCheatReward() const;
    std::string AnalyticsReason() const { return fmt::format("{}_{}", m_eventName, m_currentDayIndex); }

    // Its clock
    static DateTime GetLocalTime();
    static bool TimeValidated();
    DateTime CurrentDayStartTimeLocal() const { return m_currentDayStartTimeLocal; }
    DateTime EventStartTime() const { return m_eventStartTime; }
    void ResetDayStartTime();
    void EnsureValidDayStartTime();

    void OnBeforeWriting();
    void OnAfterReading();

private:
    bool IsItem(int index) const { return index >= 0 && index < std::ssize(m_collectedCollectibles); }
    void SetCheatThreshold(int days);
    void Changed() const { m_progressionUpdateCallback(); }

    Flags m_collectedCollectibles;
    int m_currentDayIndex = 0, m_numberOfDays = 0;
    std::string m_localDayStartTimeString, m_eventStartTimeString;
    int m_cheatRewardDayThreshold = 0; // negative: nobody counts as a cheat
    int m_totalNonCheatRewardsReceived = 0;
    int m_offlineRewardedDays = 0; // days gone on without a trusted clock, less those with one
    bool m_awardedCurrentDayReward = false;
    std::string m_eventName, m_eventUniqueID;
    bool m_newsfeedArticleRead = false;
    std::string m_rewardShopID, m_rewardCardsCharacter; // one of them
    int m_rewardQuantity = 0;

    Callback<void()> m_progressionUpdateCallback;
    DateTime m_currentDayStartTimeLocal, m_eventStartTime;

    DESCRIBE(DailyCollectibleProgression, void, m_collectedCollectibles, m_currentDayIndex, m_numberOfDays,
             m_localDayStartTimeString, m_eventStartTimeString, m_cheatRewardDayThreshold,
             m_totalNonCheatRewardsReceived, m_offlineRewardedDays, m_awardedCurrentDayReward, m_eventName,
             m_eventUniqueID, m_newsfeedArticleRead, m_rewardShopID, m_rewardCardsCharacter, m_rewardQuantity)
};
