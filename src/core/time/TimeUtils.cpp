#include "core/time/TimeUtils.h"

namespace Quovell::TimeUtils {

std::int64_t ToUnixTimeMs(DateTime date) {
    constexpr std::int64_t half = TimeSpan::ticksPerMillisecond / 2;
    const std::int64_t whole = date.UnixMilliseconds(), rest = date.Ticks() % TimeSpan::ticksPerMillisecond;
    return whole + (rest > half || (rest == half && whole % 2 != 0));
}

std::int64_t ToUnixTimeSeconds(DateTime date) { return (date.ToUtc() - epoch).Ticks() / TimeSpan::ticksPerSecond; }

DateTime GetNextDatePastUtcMidnight(DateTime startTime, std::int64_t millisecondsPastMidnight) {
    const std::int64_t reset = WrappingAdd(ToUnixTimeMs(startTime.Date()), millisecondsPastMidnight);
    return FromUnixTime(ToUnixTimeMs(startTime) < reset ? reset : reset + millisecondsPerDay);
}

}
