/*
 * Holds a duration as one signed 64-bit count, so comparing and adding are integer operations. The
 * factories that take a double share FromUnits(), which adds the rounded fraction to the whole
 * units. The getters come in two kinds: Hours() and its like give one part of the duration,
 * TotalHours() and its like give the whole duration in that unit.
 */
#pragma once
#include <compare>
#include <cstdint>

namespace engine {

// A duration in ticks of 100 ns; may be negative. Results that are out of range are clamped.
class TimeSpan {
public:
    static constexpr std::int64_t ticksPerMillisecond = 10'000;
    static constexpr std::int64_t ticksPerSecond = 1000 * ticksPerMillisecond;
    static constexpr std::int64_t ticksPerMinute = 60 * ticksPerSecond;
    static constexpr std::int64_t ticksPerHour = 60 * ticksPerMinute;
    static constexpr std::int64_t ticksPerDay = 24 * ticksPerHour;

    constexpr TimeSpan() = default;
    static constexpr TimeSpan FromTicks(std::int64_t ticks) { return TimeSpan(ticks); }
    static TimeSpan FromMilliseconds(double count) { return FromUnits(count, ticksPerMillisecond); }
    static TimeSpan FromSeconds(double count) { return FromUnits(count, ticksPerSecond); }
    static TimeSpan FromMinutes(double count) { return FromUnits(count, ticksPerMinute); }
    static TimeSpan FromHours(double count) { return FromUnits(count, ticksPerHour); }
    static TimeSpan FromDays(double count) { return FromUnits(count, ticksPerDay); }
    // The parts may exceed their usual ranges: 1 hour and 90 minutes give 2.5 hours.
    static TimeSpan FromParts(int days, int hours, int minutes, int seconds);
    static constexpr TimeSpan Max() { return TimeSpan(INT64_MAX); }

    constexpr std::int64_t Ticks() const { return m_ticks; }
    // Days(), Hours(), Minutes() and so on are the parts of a countdown, such as "1 day 2 hours". In a negative
    // duration they are all negative.
    int Days() const { return int(m_ticks / ticksPerDay); }
    // The division drops smaller units and the remainder drops whole days: 26 hours and 3 minutes
    // give 26, then 2. Both cut towards zero, so -90 minutes gives -1 here and -30 in Minutes().
    int Hours() const { return int(m_ticks / ticksPerHour % 24); }
    int Minutes() const { return int(m_ticks / ticksPerMinute % 60); }
    int Seconds() const { return int(m_ticks / ticksPerSecond % 60); }
    int Milliseconds() const { return int(m_ticks / ticksPerMillisecond % 1000); }

    // 36 hours give 1.5 here, but 1 in Days().
    double TotalDays() const { return double(m_ticks) / ticksPerDay; }
    double TotalHours() const { return double(m_ticks) / ticksPerHour; }
    double TotalMinutes() const { return double(m_ticks) / ticksPerMinute; }
    double TotalSeconds() const { return double(m_ticks) / ticksPerSecond; }

    TimeSpan operator+(TimeSpan other) const;
    TimeSpan operator-(TimeSpan other) const;
    // Uses the clamping subtraction, because the lowest tick count has no positive counterpart:
    // its negative becomes Max().
    TimeSpan operator-() const { return TimeSpan() - *this; }
    TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
    auto operator<=>(const TimeSpan&) const = default;

private:
    constexpr explicit TimeSpan(std::int64_t ticks) : m_ticks(ticks) {}
    static TimeSpan FromUnits(double count, std::int64_t ticksPerUnit);

    std::int64_t m_ticks = 0;
};

}
