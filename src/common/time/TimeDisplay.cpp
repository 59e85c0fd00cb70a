/*
 * Turns a duration into localised text with one or two units. GetFormattedTime rounds the duration
 * up to whole steps of the smallest unit shown, splits the result into two amounts, and takes
 * their texts and names from the string table. The units are chosen once for rounding and again
 * afterwards, because rounding can lift a time into the next larger unit.
 */
#include "common/time/TimeDisplay.h"
#include "common/localisation/StringTable.h"

namespace {

struct Plurals {
    Strings For(std::int64_t value) const { return value == 1 ? singular : plural; }

    // The plural comes first, and the constants below rely on this order. 0 also takes the plural.
    Strings plural, singular;
};

struct TimeUnit {
    std::string Amount(std::int64_t value) const { return StringTable::Format(amount.For(value), value); }
    std::string Name(std::int64_t value) const { return StringTable::GetString(name.For(value)); }

    std::int64_t seconds;
    Plurals amount, name;
};

constexpr TimeUnit days{
    24 * 60 * 60, {"TIME_DAYS"_text, "TIME_DAY"_text}, {"EVENT_STARTS_IN_DAYS"_text, "EVENT_STARTS_IN_DAY"_text}};
constexpr TimeUnit hours{
    60 * 60, {"TIME_HOURS"_text, "TIME_HOUR"_text}, {"EVENT_STARTS_IN_HOURS"_text, "EVENT_STARTS_IN_HOUR"_text}};
constexpr TimeUnit minutes{
    60, {"TIME_MINUTES"_text, "TIME_MINUTE"_text}, {"EVENT_STARTS_IN_MINUTES"_text, "EVENT_STARTS_IN_MINUTE"_text}};

// Returns the two units in which a time is shown, for example days and hours. If the time is shown in minutes only,
// both results are `minutes`.
std::pair<const TimeUnit&, const TimeUnit&> UnitsOf(std::int64_t seconds) {
    if (seconds >= days.seconds) return {days, hours};
    return {seconds >= hours.seconds ? hours : minutes, minutes};
}

std::int64_t RoundedUpSeconds(TimeSpan duration, bool toLargestUnit) {
    // A negative duration counts as 0.
    const std::int64_t seconds = std::max<std::int64_t>(duration.Ticks() / TimeSpan::ticksPerSecond, 0);
    const auto [primary, secondary] = UnitsOf(seconds);
    const std::int64_t step = toLargestUnit ? primary.seconds : secondary.seconds;
    // For 3601 s, the step is 60 and the result 3660, shown as 1 hour and 1 minute. With
    // toLargestUnit, the step is 3600 and the result 7200, shown as 2 hours.
    return (seconds + step - 1) / step * step;
}

}

TimeDisplay TimeDisplay::GetFormattedTime(DisplayType type, TimeSpan duration) {
    const std::int64_t seconds = RoundedUpSeconds(duration, type == DisplayType::Minimal);
    // For example, 86399 s is rounded in minutes to 86400 s, and is now shown as 1 day instead of
    // 24 hours.
    const auto [primary, secondary] = UnitsOf(seconds);
    // For 93600 s, `value` is 1 day and `rest` is 7200 / 3600 = 2 hours. If both units are
    // minutes, `rest` is 0.
    const std::int64_t value = seconds / primary.seconds, rest = seconds % primary.seconds / secondary.seconds;
    if (type == DisplayType::Minimal) return {ToText(value), primary.Name(value)};

    TimeDisplay display{primary.Amount(value), primary.Name(value)};
    std::string& text = display.formattedTime;
    if (rest > 0) {
        text += " " + secondary.Amount(rest);
        display.unitSecondary = secondary.Name(rest);
    }
    if (type == DisplayType::TimeLeft) text = StringTable::Format("EVENT_TIME_LEFT_FORMAT"_text, text);
    if (type == DisplayType::StartsIn) text = StringTable::Format("EVENT_STARTS_IN_FORMAT"_text, text);
    return display;
}
