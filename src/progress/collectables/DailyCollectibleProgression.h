#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

class DailyCollectibleReward;

// The player's progress in a live event with daily collectibles: today's items, and the day in the reward schedule.
// Also detects cheating with the clock.
class DailyCollectibleProgression {
public:
    using Flags = std::vector<std::optional<bool>>; // optional<bool>, because DESCRIBE can't handle vector<bool>

    DailyCollectibleProgression() = default;
    DailyCollectibleProgression(std::string eventName, std::string eventUniqueID)
        : m_eventName(std::move(eventName)), m_eventUniqueID(std::move(eventUniqueID)) {}

    // `callback` is called after each change of the progress, so that the event can save the progress.
    void InitialiseProgressionUpdateCallback(Callback<void()> callback) { m_progressionUpdateCallback = callback; }
    void InitialiseCollectibleState(int count) { m_collectedCollectibles.assign(std::max(count, 0), false); }
    void InitialiseNumberOfDays(int days, int cheatThreshold);
    void HandleCollectibleUpdate(int count);
    void HandleRewardScheduleUpdate(int days, int cheatThreshold);

    const std::string& EventID() const { return m_eventUniqueID; }
    const std::string& EventName() const { return m_eventName; }
    bool NewsfeedArticleRead() const { return m_newsfeedArticleRead; }
    void SetArticleRead();

    // One flag for each of today's items: true once the item has been found.
    const Flags& CollectedCollectibles() const { return m_collectedCollectibles; }
    bool HasBeenCollected(int index) const { return IsItem(index) && m_collectedCollectibles[index] == true; }
    bool IsDayComplete() const {
        return std::ranges::all_of(m_collectedCollectibles, [](auto item) { return item == true; });
    }
    void SetCollected(int index);
    void ResetCollectionProgress();

    // Day in the reward schedule, starting with 0.
    int CurrentDayIndex() const { return m_currentDayIndex; }
    int NumberOfDays() const { return m_numberOfDays; }
    int NumberRewardedScheduleDays() const { return m_totalNonCheatRewardsReceived; }
    int TimesDayHasBeenRewarded(int dayIndex) const;
    bool HasAwardedCurrentDayAward() const { return m_awardedCurrentDayReward; }
    bool IsRewardDue() const { return IsDayComplete() && !m_awardedCurrentDayReward; }
    void SetAwardedCurrentDayReward(std::string_view rewardId);
    // Remembers the reward for the completed day, so that it can be given even after the event has gone.
    void NoteReward(const DailyCollectibleReward& reward);
    std::shared_ptr<DailyCollectibleReward> NotedReward() const; // null if NoteReward has stored no reward
    void ResetRewardCollectionStatus();
    // Returns true if the schedule starts again from its first day.
    bool AdvanceRewardScheduleDay();
    bool ShouldAwardCheatReward() const;
    std::string AnalyticsReason() const { return fmt::format("{}_{}", m_eventName, m_currentDayIndex); }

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
    // After this many days without a trusted clock, the player counts as a cheater. Negative: never.
    int m_cheatRewardDayThreshold = 0;
    int m_totalNonCheatRewardsReceived = 0;
    // Counter that detects cheating with the clock. A new reward day adds 1 while the clock isn't trusted, and
    // subtracts 1 while the clock is trusted. A normal reward on a trusted clock resets the counter: if the player
    // never closes the game, each day begins before a server has confirmed the time.
    int m_offlineRewardedDays = 0;
    bool m_awardedCurrentDayReward = false;
    std::string m_eventName, m_eventUniqueID;
    bool m_newsfeedArticleRead = false;
    // The reward that NoteReward has stored: either a store entry, or the character whose cards the player gets
    std::string m_rewardShopID, m_rewardCardsCharacter;
    int m_rewardQuantity = 0;

    Callback<void()> m_progressionUpdateCallback;
    DateTime m_currentDayStartTimeLocal, m_eventStartTime;

    DESCRIBE(DailyCollectibleProgression, void, m_collectedCollectibles, m_currentDayIndex, m_numberOfDays,
             m_localDayStartTimeString, m_eventStartTimeString, m_cheatRewardDayThreshold,
             m_totalNonCheatRewardsReceived, m_offlineRewardedDays, m_awardedCurrentDayReward, m_eventName,
             m_eventUniqueID, m_newsfeedArticleRead, m_rewardShopID, m_rewardCardsCharacter, m_rewardQuantity)
};
