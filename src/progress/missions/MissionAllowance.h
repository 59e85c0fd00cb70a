#pragma once
#include "engine/text/Date.h"

class ActiveProperties;
struct GameData_Missions;

// How many missions may still begin today without a wait. The tuning says how many there are a day, and from what time.
class MissionAllowance {
public:
    bool IsSpent() const { return m_missions <= 0; }
    void TakeOne() { --m_missions; }
    DateTime NextRefillUtc() const { return m_nextRefillUtc; }
    // For a clock that can be trusted.
    void UpdateRefreshTime(const GameData_Missions& tuning);

    void Load(const ActiveProperties& properties, const GameData_Missions& tuning);
    void Save() const;

private:
    void SetRefreshTime(const GameData_Missions& tuning);

    int m_missions = 0;
    DateTime m_nextRefillUtc;
    std::optional<TimeSpan> m_baseUtcOffset; // of the time zone in which that was planned
};
