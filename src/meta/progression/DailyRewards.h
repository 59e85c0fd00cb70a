#pragma once
// The calendar that pays for coming back every day.
// Stand-in: no reward is ever due.
class DailyRewards {
public:
    static void UpdateRewardDue() {}
    static bool IsRewardDue() { return false; }
};
