/*
 * Converts between tick counts and calendar dates with the help of std::chrono. The factories
 * return nullopt for a moment outside the range, while adding a span stops at the nearest end of
 * it. ToUtc() and ToLocal() go through that addition, so they clamp too.
 */
#include "engine/text/Date.h"
#include "engine/base/Clock.h"
#include "engine/text/TimeZone.h"
#include <algorithm>
#include <chrono>

namespace engine {

namespace {

constexpr std::chrono::sys_days firstDay = std::chrono::year(1) / 1 / 1;

std::chrono::sys_days DayOf(DateTime date) {
    return firstDay + std::chrono::days(date.Ticks() / TimeSpan::ticksPerDay);
}

bool Within(int value, int low, int high) { return value >= low && value <= high; }

std::optional<DateTime> CountedFrom(DateTime origin, std::int64_t count, std::int64_t ticksPerUnit) {
    // Checking the count first keeps the multiplication from overflowing. The limit is symmetric,
    // so a count that leads to a time before year 1 can still pass here; FromTicks() then refuses
    // it.
    const std::int64_t limit = DateTime::Max().Ticks() / ticksPerUnit;
    if (count < -limit || count > limit) return {};
    return DateTime::FromTicks(origin.Ticks() + count * ticksPerUnit, origin.Kind());
}

}

DateTime DateTime::UtcNow() { return UnixEpoch() + TimeSpan::FromMilliseconds(double(Clock::DeviceMilliseconds())); }

std::optional<DateTime> DateTime::FromParts(int year, int month, int day, int hour, int minute, int second,
                                            DateKind kind) {
    // These checks come before the chrono types, which store narrower numbers than int. ok() then
    // refuses days that the month lacks, such as 30 February.
    if (!Within(year, 1, 9999) || !Within(month, 1, 12) || !Within(day, 1, 31)) return {};
    if (!Within(hour, 0, 23) || !Within(minute, 0, 59) || !Within(second, 0, 59)) return {};
    const std::chrono::year_month_day date = std::chrono::year(year) / month / day;
    if (!date.ok()) return {};
    const int days = int((std::chrono::sys_days(date) - firstDay).count());
    return DateTime(TimeSpan::FromParts(days, hour, minute, second).Ticks(), kind);
}

std::optional<DateTime> DateTime::FromTicks(std::int64_t ticks, DateKind kind) {
    if (ticks < 0 || ticks > lastTick) return {};
    return DateTime(ticks, kind);
}

std::optional<DateTime> DateTime::FromUnixSeconds(std::int64_t seconds) {
    return CountedFrom(UnixEpoch(), seconds, TimeSpan::ticksPerSecond);
}

std::optional<DateTime> DateTime::FromUnixMilliseconds(std::int64_t milliseconds) {
    return CountedFrom(UnixEpoch(), milliseconds, TimeSpan::ticksPerMillisecond);
}

int DateTime::Year() const { return int(std::chrono::year_month_day(DayOf(*this)).year()); }
int DateTime::Month() const { return unsigned(std::chrono::year_month_day(DayOf(*this)).month()); }
int DateTime::Day() const { return unsigned(std::chrono::year_month_day(DayOf(*this)).day()); }
int DateTime::DayOfYear() const { return (*this - *FromParts(Year(), 1, 1)).Days() + 1; }
Weekday DateTime::DayOfWeek() const { return Weekday(std::chrono::weekday(DayOf(*this)).c_encoding()); }

DateTime DateTime::ToUtc() const {
    if (m_kind == DateKind::Utc) return *this;
    // The kind is changed first so that the result carries it. At an offset of +02:00, 10:00 local
    // time becomes 08:00 UTC.
    return WithKind(DateKind::Utc) - TimeZone::OffsetAtLocal(*this);
}

DateTime DateTime::ToLocal() const {
    if (m_kind == DateKind::Local) return *this;
    return WithKind(DateKind::Local) + TimeZone::OffsetAt(*this);
}

DateTime DateTime::operator+(TimeSpan span) const {
    // Clamps the span instead of the sum, so the addition itself cannot overflow.
    return {m_ticks + std::clamp(span.Ticks(), -m_ticks, lastTick - m_ticks), m_kind};
}

}
