#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"
#include "engine/text/PooledText.h"

// Functions for Unix times, for dates in progress records, and for daily resets.
namespace Quovell::TimeUtils {

inline constexpr std::int64_t nanosecondsPerMicrosecond = 1000, microsecondsPerMillisecond = 1000;
inline constexpr std::int64_t millisecondsPerSecond = 1000, secondsPerMinute = 60, minutesPerHour = 60,
                              hoursPerDay = 24;
inline constexpr std::int64_t nanosecondsPerMillisecond = nanosecondsPerMicrosecond * microsecondsPerMillisecond;
inline constexpr std::int64_t secondsPerHour = secondsPerMinute * minutesPerHour;
inline constexpr std::int64_t secondsPerDay = secondsPerHour * hoursPerDay;
inline constexpr std::int64_t millisecondsPerMinute = millisecondsPerSecond * secondsPerMinute;
inline constexpr std::int64_t millisecondsPerHour = millisecondsPerSecond * secondsPerHour;
inline constexpr std::int64_t millisecondsPerDay = millisecondsPerSecond * secondsPerDay;
inline constexpr double secondsPerMillisecond = 0.001;
inline constexpr DateTime epoch = DateTime::UnixEpoch();

// Returns nothing if the time is outside the range of DateTime.
template <std::integral T> std::optional<DateTime> TryGetFromUnixTime(T milliseconds) {
    if (!std::in_range<std::int64_t>(milliseconds)) return {};
    return DateTime::FromUnixMilliseconds(std::int64_t(milliseconds));
}
// Throws if the time is outside the range of DateTime.
template <std::integral T> DateTime FromUnixTime(T milliseconds) { return TryGetFromUnixTime(milliseconds).value(); }
// Returns the Unix time in milliseconds. Treats local times as if they were UTC. Rounds halves to the even number.
std::int64_t ToUnixTimeMs(DateTime date);
inline std::int64_t ToUnixTime(DateTime date) { return ToUnixTimeMs(date); }
// Returns the Unix time in whole seconds. Converts local times to UTC first. A date of kind None counts as local time.
std::int64_t ToUnixTimeSeconds(DateTime date);

// Formats dates as "05/03/2024" or "05/03/2024 17:08". DateFromString and DateTimeFromString only accept these forms.
inline std::string DateToString(DateTime date) { return ToText(date, DateForms::dayFirst); }
inline PooledText DateTimeToString(DateTime date) { return ToPooledText(date, DateForms::dayFirstWithTime); }
inline PooledText DateTimeToStringInvariant(DateTime date) { return DateTimeToString(date); }
inline std::optional<DateTime> DateFromString(std::string_view text) { return ParseDate(text, DateForms::dayFirst); }
inline std::optional<DateTime> DateTimeFromString(std::string_view text) {
    return ParseDate(text, DateForms::dayFirstWithTime);
}

inline double MillisecondsToSeconds(std::int64_t milliseconds) { return double(milliseconds) * secondsPerMillisecond; }
inline float DeltaMillisecondsToSeconds(std::int64_t milliseconds) { return float(milliseconds) * 0.001f; }
inline int DeltaSecondsToMilliseconds(float seconds) { return TruncateToInt(seconds * 1000); }
inline std::int64_t SecondsToMilliseconds(double seconds) { return TruncateToInt<std::int64_t>(seconds * 1000); }

// Returns the first daily reset after `startTime`. Each reset is `millisecondsPastMidnight` after midnight.
DateTime GetNextDatePastUtcMidnight(DateTime startTime, std::int64_t millisecondsPastMidnight);

template <class Time> bool HasTimePassedThresholdSinceLastCheck(Time previousCheck, Time threshold, Time currentTime) {
    return previousCheck < threshold && threshold <= currentTime;
}
inline DateTime Min(DateTime time, DateTime other) { return std::min(time, other); }
inline DateTime Max(DateTime time, DateTime other) { return std::max(time, other); }
using engine::Clamp;

}

namespace TimeUtils = Quovell::TimeUtils;
