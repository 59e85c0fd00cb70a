#include "engine/text/TimeSpan.h"
#include "engine/maths/Scalar.h"

namespace engine {

TimeSpan TimeSpan::FromUnits(double count, std::int64_t ticksPerUnit) {
    // Convert the whole part of `count` to ticks as an integer, because a double can't hold more than 28 years of ticks
    // exactly.
    const std::int64_t whole = TruncateToInt<std::int64_t>(count);
    std::int64_t ticks = 0;
    if (__builtin_mul_overflow(whole, ticksPerUnit, &ticks)) return TimeSpan(whole < 0 ? INT64_MIN : INT64_MAX);
    return TimeSpan(ticks) + TimeSpan(RoundToInt<std::int64_t>((count - double(whole)) * double(ticksPerUnit)));
}

TimeSpan TimeSpan::FromParts(int days, int hours, int minutes, int seconds) {
    return FromSeconds(((days * 24.0 + hours) * 60 + minutes) * 60 + seconds);
}

TimeSpan TimeSpan::operator+(TimeSpan other) const {
    std::int64_t sum = 0;
    if (__builtin_add_overflow(m_ticks, other.m_ticks, &sum)) sum = other.m_ticks < 0 ? INT64_MIN : INT64_MAX;
    return TimeSpan(sum);
}

TimeSpan TimeSpan::operator-(TimeSpan other) const {
    std::int64_t rest = 0;
    if (__builtin_sub_overflow(m_ticks, other.m_ticks, &rest)) rest = other.m_ticks < 0 ? INT64_MAX : INT64_MIN;
    return TimeSpan(rest);
}

}
