/*
 * Postpones a UTC time that falls in the local night to the next morning, and returns other times
 * unchanged.
 */
#include "services/platform/notifications/LocalNotificationSetup.h"
#include "common/time/Utilities.h"

REGISTER_TYPE(LocalNotificationSetup);

namespace {

TimeSpan GetTime(std::string_view text) { return Utilities::TimeFromString(text).value_or(DateTime()).TimeOfDay(); }

}

DateTime LocalNotificationSetup::FirstWakingTime(DateTime utc) const {
    const TimeSpan evening = GetTime(m_sleepTimeStart), morning = GetTime(m_sleepTimeEnd);
    const DateTime local = utc.WithKind(DateKind::Utc).ToLocal();
    const TimeSpan time = local.TimeOfDay();
    if (evening <= morning || (time >= morning && time < evening)) return utc;
    // With the hours 20:00 to 08:00, 03:00 moves to 08:00 on the same date, and 21:00 to 08:00 on
    // the next.
    const DateTime day = time < morning ? local.Date() : local.Date().AddDays(1);
    return std::max(utc, (day + morning).ToUtc());
}
