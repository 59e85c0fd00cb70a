#include "common/time/DailyReset.h"
#include "common/time/TimeValidation.h"

bool DailyReset::IsDue() {
    const DateTime now = TimeValidation::GetCurrentTimeUtc(), nextMidnight = now.Date().AddDays(1);
    // If a wrong clock has set m_time too far in the future, replace m_time with the next midnight.
    m_time = TimeValidation::Believable(m_time, nextMidnight.AddDays(1), nextMidnight);
    if (now <= m_time) return false;
    m_time = nextMidnight;
    return true;
}
