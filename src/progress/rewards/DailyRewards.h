#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
struct StoreEntry;

// The calendar of daily rewards: seven days with one prize each, which then repeat. A new day begins at local midnight.
// Lives in the global scene.
class DailyRewards : public MonoSingleton<DailyRewards> {
public:
    static constexpr int TotalNumberOfRewards = 8, LastDayIndex = 6;
    // Index of the prize that replaces a character that the player already has.
    static constexpr int AlternatePrizeIndex = 7;
    // Id of the store entry that shows a video and doubles the latest daily reward.
    static constexpr std::string_view VideoStoreID = "videosdoubledailyreward";

    struct DailyReward {
        std::string m_rewardPrizeIds; // the id of one store entry

        DESCRIBE(DailyReward, void, m_rewardPrizeIds)
    };

    static std::span<const DailyReward> GetDailyRewardsList();
    static int GetDailyRewardsCount() { return int(GetDailyRewardsList().size()); }
    static const DailyReward& GetDailyRewardForIndex(int index) { return Instance()->m_dailyRewardsList.at(index); }
    static const DailyReward& GetNextDailyReward() { return GetDailyRewardForIndex(NextRewardIndex()); }
    // Returns the prize that this player would get on that day.
    static StoreEntry& GetPrize(int dayIndex);

    static int NextRewardIndex() { return Instance()->m_nextRewardIndex; }
    static TimeSpan UntilNextDay() { return std::max(-Instance()->SinceNextDayBegan(), TimeSpan()); }
    static bool HasCompletedOneCycle() { return Instance()->m_completedCycle != 0; }
    static bool IsFirstTime() { return NextRewardIndex() == 0 && !HasCompletedOneCycle(); }

    // Goes back to the first reward if the player has missed a day and the tuning data demands this. Call this before
    // IsRewardDue.
    static void UpdateRewardDue();
    static bool IsRewardDue();
    // Returns true if the page of the daily rewards must open before the main menu. Also calls UpdateRewardDue.
    static bool DailyRewardsComeFirst();
    // Does nothing if no reward is due.
    static void GiveReward();
    static void ResetToFirstDay();

protected:
    void OnStart() override;

private:
    static DateTime FirstDate();
    TimeSpan SinceNextDayBegan() const;
    bool IsSkippedDay() const { return SinceNextDayBegan() >= TimeSpan::FromDays(1); }
    bool IsNextDay() const { return SinceNextDayBegan() > TimeSpan(); }
    bool ShouldShowWatchAdButton() const;
    void UpdateStats();
    void ResetDay();

    void Event_OnEventAwarded(const StoreEntry* entry);
    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    std::array<DailyReward, TotalNumberOfRewards> m_dailyRewardsList;

    DateTime m_lastDateChecked = FirstDate(); // local date on which the player last claimed a daily reward
    int m_nextRewardIndex = 0, m_completedCycle = 0;
    std::string m_doubleRewardId;          // the prize that the player can double by watching a video; may be empty
    bool m_resetProgressOnDaySkip = false; // set by the tuning data

    DESCRIBE(DailyRewards, MonoSingleton<DailyRewards>, m_dailyRewardsList)
};
