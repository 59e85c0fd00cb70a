#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/text/Date.h"
#include "services/tuning/GameData.h"

class ActiveProperties;
struct StoreEntry;

// The calendar that pays for coming back: one prize on each of seven days, then from the start. Days are local ones, by
// the trusted clock. Lives in the global scene; without it nothing is due.
class DailyRewards : public MonoSingleton<DailyRewards> {
public:
    static constexpr int TotalNumberOfRewards = 8, LastDayIndex = 6;
    // In the place of a character that the player owns, or of cards that the player has no use for.
    static constexpr int AlternatePrizeIndex = 7;
    static constexpr std::string_view VideoStoreID = "videosdoubledailyreward"; // pays the latest prize once more

    struct DailyReward {
        std::string m_rewardPrizeIds; // an entry of the store

        DESCRIBE(DailyReward, void, m_rewardPrizeIds)
    };

    static std::span<const DailyReward> GetDailyRewardsList();
    static int GetDailyRewardsCount() { return int(GetDailyRewardsList().size()); }
    static const DailyReward& GetDailyRewardForIndex(int index) { return Instance()->m_dailyRewardsList.at(index); }
    static const DailyReward& GetNextDailyReward() { return GetDailyRewardForIndex(NextRewardIndex()); }
    // What that day would pay this player.
    static StoreEntry& GetPrize(int dayIndex);

    static int NextRewardIndex() { return Instance()->m_nextRewardIndex; }
    static TimeSpan UntilNextDay() { return std::max(-Instance()->SinceNextDayBegan(), TimeSpan()); }
    static bool HasCompletedOneCycle() { return Instance()->m_completedCycle != 0; }
    static bool IsFirstTime() { return NextRewardIndex() == 0 && !HasCompletedOneCycle(); }

    // Goes back to the first day after one that was left out, if the tuning says so. Call it before IsRewardDue.
    static void UpdateRewardDue();
    static bool IsRewardDue();
    // Brings the rewards up to date, and tells whether their page comes before the main menu.
    static bool DailyRewardsComeFirst();
    // Nothing unless one is due.
    static void GiveReward();
    static void ResetToFirstDay();

protected:
    void OnStart() override;

private:
    static DateTime FirstDate();
    TimeSpan SinceNextDayBegan() const;
    bool IsSkippedDay() const { return SinceNextDayBegan() >= TimeSpan::FromDays(1); }
    bool IsNextDay() const { return SinceNextDayBegan() > TimeSpan(); }
    void FollowWrongClock();
    void CountAsPaid(DateTime day);
    bool ShouldShowWatchAdButton() const;
    void UpdateStats();
    void ResetDay();

    void Event_OnEventAwarded(const StoreEntry* entry);
    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    std::array<DailyReward, TotalNumberOfRewards> m_dailyRewardsList; // authored

    DateTime m_lastDateChecked = FirstDate();   // midnight before the last claim
    DateTime m_paidDayEndUtc;                   // the midnight after it, in the time zone of that moment
    std::optional<DateTime> m_dateClaimedAhead; // the latest day that was paid, while the clock is far behind it
    int m_nextRewardIndex = 0, m_completedCycle = 0;
    std::string m_doubleRewardId;          // the prize that a video pays once more; empty if there is none
    bool m_resetProgressOnDaySkip = false; // until the tuning has come

    DESCRIBE(DailyRewards, MonoSingleton<DailyRewards>, m_dailyRewardsList)
};
