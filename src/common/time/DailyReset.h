#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

// The midnight (UTC, by the trusted clock) at which a day's counts start again from 0. A game may run across midnight,
// so ask before each use of such a count.
class DailyReset {
public:
    DailyReset() = default; // due at once
    explicit DailyReset(DateTime time) : m_time(time) {}

    // True once after each midnight: the caller must then set its counts to 0.
    bool IsDue();
    DateTime Time() const { return m_time; }

private:
    DateTime m_time;
};
