#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

// Tells when daily counts must be reset: at midnight in UTC. Call IsDue before each use of a daily count, because a run
// may continue past midnight.
class DailyReset {
public:
    DailyReset() = default; // IsDue returns true at its first call
    explicit DailyReset(DateTime time) : m_time(time) {}

    // Returns true once after each midnight. The caller must then set its counts to 0.
    bool IsDue();
    DateTime Time() const { return m_time; }

private:
    DateTime m_time;
};
