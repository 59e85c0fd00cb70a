#pragma once
#include "engine/text/TimeSpan.h"
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

enum class DateKind { None, Utc, Local };
enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A date and time from year 1 to 9999, in ticks of 100 ns. Comparing and subtracting ignore the kind (UTC or local).
// The default is the first moment of year 1 and means "not set". Max() means "no end".
class DateTime {
public:
    constexpr DateTime() = default;
    static constexpr DateTime Min() { return {}; }
    static constexpr DateTime Max() { return {lastTick, DateKind::None}; }
    static constexpr DateTime UnixEpoch() { return {621'355'968'000'000'000, DateKind::Utc}; }
    // Reads the device's clock, which the player can set.
    static DateTime UtcNow();
    static DateTime LocalNow() { return UtcNow().ToLocal(); }

    // Returns nullopt if the date does not exist or is out of range.
    static std::optional<DateTime> FromParts(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                                             DateKind kind = DateKind::None);
    static std::optional<DateTime> FromTicks(std::int64_t ticks, DateKind kind = DateKind::None);
    static std::optional<DateTime> FromUnixSeconds(std::int64_t seconds);
    static std::optional<DateTime> FromUnixMilliseconds(std::int64_t milliseconds);

    std::int64_t Ticks() const { return m_ticks; }
    DateKind Kind() const { return m_kind; }
    bool IsSet() const { return m_ticks != 0; }
    std::int64_t MillisecondsSinceYearOne() const { return m_ticks / TimeSpan::ticksPerMillisecond; }
    std::int64_t UnixMilliseconds() const {
        return MillisecondsSinceYearOne() - UnixEpoch().MillisecondsSinceYearOne();
    }
    std::int64_t UnixSeconds() const {
        return m_ticks / TimeSpan::ticksPerSecond - UnixEpoch().m_ticks / TimeSpan::ticksPerSecond;
    }

    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const; // from 1 to 366
    Weekday DayOfWeek() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    int Millisecond() const { return TimeOfDay().Milliseconds(); }
    TimeSpan TimeOfDay() const { return TimeSpan::FromTicks(m_ticks % TimeSpan::ticksPerDay); }
    // Returns midnight at the start of this day.
    DateTime Date() const { return *this - TimeOfDay(); }

    // Keeps the date and time and changes only the kind: 10:00 UTC becomes 10:00 local time.
    DateTime WithKind(DateKind kind) const { return {m_ticks, kind}; }
    // Converts from the device's time zone. A date of kind None is taken as local time.
    DateTime ToUtc() const;
    // Converts to the device's time zone. A date of kind None is taken as UTC.
    DateTime ToLocal() const;

    // Clamps the result to the range from Min() to Max().
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
    DateTime AddSeconds(double count) const { return *this + TimeSpan::FromSeconds(count); }
    DateTime AddMinutes(double count) const { return *this + TimeSpan::FromMinutes(count); }
    DateTime AddHours(double count) const { return *this + TimeSpan::FromHours(count); }
    DateTime AddDays(double count) const { return *this + TimeSpan::FromDays(count); }

    TimeSpan operator-(DateTime other) const { return TimeSpan::FromTicks(m_ticks - other.m_ticks); }
    bool operator==(const DateTime& other) const { return m_ticks == other.m_ticks; }
    std::strong_ordering operator<=>(const DateTime& other) const { return m_ticks <=> other.m_ticks; }

private:
    static constexpr std::int64_t lastTick = 3'155'378'975'999'999'999;

    constexpr DateTime(std::int64_t ticks, DateKind kind) : m_ticks(ticks), m_kind(kind) {}

    std::int64_t m_ticks = 0;
    DateKind m_kind = DateKind::None;
};

// A pattern for writing and reading dates. Tuesday, 5 March 2024, 14:07:09 has these parts:
//   yyyy 2024    M 3    MM 03    MMM Mar    d 5    dd 05    ddd Tue
//   H HH 14      h 2    hh 02    tt PM      m 7    mm 07    ss 09     f to fffffff: fraction of a second
//   zzz +01:00   K: "Z", an offset or nothing, depending on the date's kind
// Other characters, and text in single quotes, stand for themselves. A date that is read with zzz is converted to UTC.
struct DateForm {
    std::string_view pattern;
    // Whether dates that are read without a time zone are in UTC or local time.
    DateKind kind = DateKind::None;
};

namespace DateForms {
inline constexpr DateForm dayFirst{"dd/MM/yyyy"};
inline constexpr DateForm dayFirstWithTime{"dd/MM/yyyy HH:mm"};
inline constexpr DateForm general{"M/d/yyyy h:mm:ss tt", DateKind::Utc};
inline constexpr DateForm timeToday{"H:mm", DateKind::Utc};
inline constexpr DateForm yearFirst{"yyyy-MM-dd"};
inline constexpr DateForm http{"ddd, dd MMM yyyy HH:mm:ss 'GMT'", DateKind::Utc};
inline constexpr DateForm httpWithOffset{"ddd, dd MMM yyyy HH:mm:ss zzz", DateKind::Utc};
inline constexpr DateForm roundTrip{"yyyy-MM-ddTHH:mm:ss.fffffffK"};
inline constexpr DateForm logDate{"M/d/yyyy"};
inline constexpr DateForm logTime{"h:mm:ss tt"};
inline constexpr DateForm logPreciseTime{"hh:mm:ss.fff"};
}

std::string ToText(DateTime date, DateForm form = DateForms::general);
// Returns nullopt unless the whole text has exactly this form. If the form has only a time, the date is today.
std::optional<DateTime> ParseDate(std::string_view text, DateForm form);

// Writes a date in the way that the device's owner prefers (setting "short-date"), for example "12/31/2024".
std::string ToShortDateText(DateTime date);
// Reads a date in the form that ToShortDateText() writes. Extra blanks are allowed. The result is in UTC.
std::optional<DateTime> ParseShortDate(std::string_view text);

}
