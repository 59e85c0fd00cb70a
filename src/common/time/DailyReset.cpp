#include "common/time/DailyReset.h"
#include "common/time/TimeValidation.h"

bool DailyReset::IsDue() {
    const DateTime now = TimeValidation::GetCurrentTimeUtc(), nextMidnight = now.Date().AddDays(1);
    // A clock that is set back by a day, and forward again, starts no new day.
    m_time = TimeValidation::Believable(m_time, nextMidnight.AddDays(1), nextMidnight);
    if (now <= m_time) return false;
    m_time = nextMidnight;
    return true;
}
