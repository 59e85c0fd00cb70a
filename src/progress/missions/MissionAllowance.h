#pragma once
#include "engine/text/Date.h"

class ActiveProperties;
struct GameData_Missions;

// Counts the missions that may still begin today without a cooldown. The tuning data sets their number and the time of
// the daily refill.
class MissionAllowance {
public:
    bool IsSpent() const { return m_missions <= 0; }
    void TakeOne() { --m_missions; }
    DateTime NextRefillUtc() const { return m_nextRefillUtc; }
    // Renews the day's allowance of missions if the refresh time has passed. Call this only while the clock is trusted.
    void UpdateRefreshTime(const GameData_Missions& tuning);

    void Load(const ActiveProperties& properties, const GameData_Missions& tuning);
    void Save() const;

private:
    void SetRefreshTime(const GameData_Missions& tuning);

    int m_missions = 0;
    DateTime m_nextRefillUtc;
    // UTC offset without daylight saving; saved to notice when the time zone changes. A new save has 0, so the first
    // refill comes a day later if the device has another offset.
    TimeSpan m_baseUtcOffset;
};
