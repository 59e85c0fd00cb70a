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

// A moment from year 1 to 9999, in ticks of 100 ns. Comparing and subtracting ignore its kind. It starts as the first
// moment, which means "not set"; the last one means "no end".
class DateTime {
public:
    constexpr DateTime() = default;
    static constexpr DateTime Min() { return {}; }
    static constexpr DateTime Max() { return {lastTick, DateKind::None}; }
    static constexpr DateTime UnixEpoch() { return {621'355'968'000'000'000, DateKind::Utc}; }
    // By the device's clock, which the player can set.
    static DateTime UtcNow();
    static DateTime LocalNow() { return UtcNow().ToLocal(); }

    // None for a date that does not exist or lies outside the range.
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
    int DayOfYear() const; // from 1
    Weekday DayOfWeek() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    int Millisecond() const { return TimeOfDay().Milliseconds(); }
    TimeSpan TimeOfDay() const { return TimeSpan::FromTicks(m_ticks % TimeSpan::ticksPerDay); }
    // The midnight at which its day began.
    DateTime Date() const { return *this - TimeOfDay(); }

    // The same reading under another kind.
    DateTime WithKind(DateKind kind) const { return {m_ticks, kind}; }
    // By the device's zone. A date of no kind is taken to be of the other one.
    DateTime ToUtc() const;
    DateTime ToLocal() const;

    // What would leave the range stops at its end.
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

// How a date is written, and the kind that it has when the text names no zone.
//   yyyy  year             M MM MMM  month             d dd  day          ddd  day of the week
//   H HH  hour of 24       h hh tt   hour of 12, AM PM mm ss              f... parts of a second
//   zzz   offset, read into UTC                        K     "Z", an offset or nothing, by the kind
// Single letters read one or two digits. Names are English. Text in single quotes and all else stands for itself.
struct DateForm {
    std::string_view pattern;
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
// None unless the whole text has exactly that form. A form without a date means today.
std::optional<DateTime> ParseDate(std::string_view text, DateForm form);

// The short form in which the device's owner writes dates: the setting "short-date". It reads as UTC, blanks allowed.
std::string ToShortDateText(DateTime date);
std::optional<DateTime> ParseShortDate(std::string_view text);

}
