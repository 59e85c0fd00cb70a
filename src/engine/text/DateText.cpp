/*
 * Writes and reads dates by the patterns of DateForm. TakePiece() cuts the next piece off a
 * pattern for both directions, so writing and reading split a pattern alike. DateReader removes
 * matched text from the front of its input and collects the values in fields. Only when the
 * pattern is used up does Assemble() check them together and build the date.
 */
#include "engine/base/Setting.h"
#include "engine/text/Date.h"
#include "engine/text/Numbers.h"
#include "engine/text/PooledText.h"
#include "engine/text/Strings.h"
#include "engine/text/TimeZone.h"
#include "engine/text/Unicode.h"
#include <algorithm>
#include <fmt/format.h>
#include <span>

namespace engine {

namespace {

Setting<std::string> shortDatePattern("short-date", "M/d/yyyy",
                                      "the format of short dates on the device, such as M/d/yyyy");

// The order must match Weekday, whose values serve as indexes here.
constexpr std::string_view dayNames[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
constexpr std::string_view monthNames[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                           "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
constexpr std::string_view halfDayNames[] = {"AM", "PM"};
// A tick is 100 ns, so a second has 10,000,000 ticks and its fraction 7 digits.
constexpr int fractionDigits = 7;

// A part of a pattern: one letter repeated, such as "yyyy", or literal text if "letter" is 0.
struct Piece {
    char letter = 0;
    std::string_view text;

    int Length() const { return int(text.size()); }
};

// Removes the first piece from the pattern and returns it. The pattern must not be empty. A
// character that is neither a quote nor a pattern letter becomes a literal piece of its own.
Piece TakePiece(std::string_view& pattern) {
    const char first = pattern[0];
    if (first == '\'') {
        // For 'GMT' this yields GMT, and 5 characters are removed. If the closing quote is absent,
        // the literal runs to the end of the pattern, and std::min below keeps the removal within
        // it.
        const std::string_view quoted = pattern.substr(1, pattern.find('\'', 1) - 1);
        pattern.remove_prefix(std::min(quoted.size() + 2, pattern.size()));
        return {0, quoted};
    }
    const bool isLetter = std::string_view("yMdHhtmsfzK").contains(first);
    const std::string_view run = pattern.substr(0, isLetter ? pattern.find_first_not_of(first) : 1);
    pattern.remove_prefix(run.size());
    return {isLetter ? first : '\0', run};
}

std::string OffsetText(DateTime date) {
    // A date of kind None gets the device's offset, just like a local one.
    const TimeSpan offset = date.Kind() == DateKind::Utc ? TimeSpan() : TimeZone::OffsetAtLocal(date);
    return fmt::format("{}{:02}:{:02}", offset < TimeSpan() ? '-' : '+', std::abs(offset.Hours()),
                       std::abs(offset.Minutes()));
}

std::string Write(DateTime date, Piece piece) {
    const int length = piece.Length();
    switch (piece.letter) {
    case 'y': return ToPaddedText(date.Year(), length);
    case 'M': return length > 2 ? std::string(monthNames[date.Month() - 1]) : ToPaddedText(date.Month(), length);
    case 'd': return length > 2 ? std::string(dayNames[int(date.DayOfWeek())]) : ToPaddedText(date.Day(), length);
    case 'H': return ToPaddedText(date.Hour(), length);
    // Maps hour 0 to 12, 12 to 12 and 13 to 1.
    case 'h': return ToPaddedText((date.Hour() + 11) % 12 + 1, length);
    case 't': return std::string(halfDayNames[date.Hour() / 12]);
    case 'm': return ToPaddedText(date.Minute(), length);
    case 's': return ToPaddedText(date.Second(), length);
    // Pads to all 7 digits before cutting, so leading zeros survive: 70,000 ticks are "0070000",
    // and "fff" gives "007". The rest is cut off, not rounded.
    case 'f': return ToPaddedText(date.Ticks() % TimeSpan::ticksPerSecond, fractionDigits).substr(0, length);
    case 'z': return OffsetText(date);
    case 'K': return date.Kind() == DateKind::Local ? OffsetText(date) : date.Kind() == DateKind::Utc ? "Z" : "";
    default: return std::string(piece.text);
    }
}

// The form is passed by value, so using up its pattern here leaves the caller's form intact.
template <class Result> Result Written(DateTime date, DateForm form) {
    Result text;
    while (!form.pattern.empty()) text += Write(date, TakePiece(form.pattern));
    return text;
}

class DateReader {
public:
    DateReader(std::string_view text, DateForm form) : m_text(text), m_pattern(form.pattern), m_kind(form.kind) {}

    std::optional<DateTime> ReadExactly() {
        while (!m_pattern.empty())
            if (!Read(TakePiece(m_pattern))) return {};
        return Assemble();
    }

    // Skips blank pieces of the pattern and trims the text after each piece, so "5 / 3 / 2024"
    // fits "M/d/yyyy". Blanks at the very start are left to the caller to remove.
    std::optional<DateTime> ReadAmongBlanks() {
        while (!m_pattern.empty()) {
            const Piece piece = TakePiece(m_pattern);
            if (!IsBlank(piece.text) && !Read(piece)) return {};
            m_text = Trimmed(m_text);
        }
        return Assemble();
    }

private:
    bool Read(Piece piece) {
        const int length = piece.Length();
        // Assemble() needs this to tell a form with only a time from one with a date.
        m_hasDate |= piece.letter == 'y' || piece.letter == 'M' || piece.letter == 'd';
        switch (piece.letter) {
        case 'y': return TakeNumber(length, m_year);
        case 'M': return length > 2 ? TakeName(monthNames, m_month) : TakeNumber(length, m_month);
        case 'd': return length > 2 ? TakeName(dayNames, m_weekday) : TakeNumber(length, m_day);
        case 'H': return TakeNumber(length, m_hour);
        case 'h': return TakeNumber(length, m_hour) && m_hour <= 12;
        case 't': return TakeName(halfDayNames, m_halfDay);
        case 'm': return TakeNumber(length, m_minute);
        case 's': return TakeNumber(length, m_second);
        case 'f': return TakeFraction(length);
        case 'z': return TakeOffset(DateKind::Utc);
        case 'K': return TakeEnding();
        default: return Take(piece.text);
        }
    }

    // Removes the expected text, in any letter case. On a mismatch m_text stays as it was, so
    // another alternative can be tried.
    bool Take(std::string_view expected) {
        if (!EqualIgnoringCase(m_text.substr(0, expected.size()), expected)) return false;
        m_text.remove_prefix(expected.size());
        return true;
    }

    // If m_text starts with one of the names, removes the name, sets `number` to its index (counted from 1) and returns
    // true.
    bool TakeName(std::span<const std::string_view> names, int& number) {
        // The test itself removes the name, and the search stops at the first hit, so at most one
        // name is taken.
        const auto name = std::ranges::find_if(names, [this](std::string_view name) { return Take(name); });
        number = int(name - names.begin()) + 1;
        return name != names.end();
    }

    // Takes as many digits as it can, up to the larger of the two limits, and fails below
    // minDigits. "M" reads both "3" and "12", "MM" refuses "3", and "yyyy" needs 4 digits.
    bool TakeNumber(int minDigits, int& number, int maxDigits = 2) {
        const std::string_view room = m_text.substr(0, std::max(minDigits, maxDigits));
        const std::string_view digits = room.substr(0, room.find_first_not_of("0123456789"));
        const std::optional<int> parsed = ParseNumber<int>(digits);
        if (!parsed || int(digits.size()) < minDigits) return false;
        number = *parsed;
        m_text.remove_prefix(digits.size());
        return true;
    }

    // Needs exactly `digits` digits and scales them to ticks: "250" for "fff" becomes 2,500,000.
    // With at most 7 digits the value fits an int.
    bool TakeFraction(int digits) {
        if (digits > fractionDigits || !TakeNumber(digits, m_ticks, digits)) return false;
        for (; digits < fractionDigits; ++digits) m_ticks *= 10;
        return true;
    }

    bool TakeOffset(DateKind kind) {
        const int sign = Take("+") ? 1 : Take("-") ? -1 : 0;
        int hours = 0, minutes = 0;
        if (sign == 0 || !TakeNumber(2, hours)) return false;
        // The result is ignored because the colon is optional: "+0100" reads like "+01:00".
        Take(":");
        if (!TakeNumber(2, minutes) || hours > 14 || minutes > 59) return false;
        m_offset = TimeSpan::FromMinutes(sign * (hours * 60 + minutes));
        m_kind = kind;
        return true;
    }

    // Succeeds even if it finds neither an offset nor "Z". The form's kind then stays in force,
    // and Assemble() refuses any text left over.
    bool TakeEnding() {
        if (m_text.starts_with('+') || m_text.starts_with('-')) return TakeOffset(DateKind::Local);
        if (Take("Z")) m_kind = DateKind::Utc;
        return true;
    }

    std::optional<DateTime> Assemble() const {
        // 12 AM becomes 0, 12 PM stays 12 and 1 PM becomes 13.
        const int hour = m_halfDay ? m_hour % 12 + (m_halfDay - 1) * 12 : m_hour;
        std::optional<DateTime> date = DateTime::FromParts(m_year, m_month, m_day, hour, m_minute, m_second, m_kind);
        if (!date || !m_text.empty()) return {};
        // A weekday in the text must agree with the date.
        if (m_weekday && date->DayOfWeek() != Weekday(m_weekday - 1)) return {};
        *date += TimeSpan::FromTicks(m_ticks);
        // A form with only a time has produced a moment on the first day of year 1. Adding the
        // span from Min() to today's midnight moves it to today, in UTC or local time according to
        // the kind.
        if (!m_hasDate)
            *date += (m_kind == DateKind::Utc ? DateTime::UtcNow() : DateTime::LocalNow()).Date() - DateTime::Min();
        if (!m_offset) return date;
        // The time read is the clock time at the offset, so subtracting the offset gives UTC:
        // 14:07 +01:00 becomes 13:07. An offset read for "K" is then converted to the device's
        // time zone.
        const DateTime utc = date->WithKind(DateKind::Utc) - *m_offset;
        return m_kind == DateKind::Local ? utc.ToLocal() : utc;
    }

    std::string_view m_text, m_pattern; // the parts that are still to be read
    DateKind m_kind;
    bool m_hasDate = false;
    int m_year = 1, m_month = 1, m_day = 1;
    int m_hour = 0, m_minute = 0, m_second = 0, m_ticks = 0;
    // m_weekday is 1 (Sunday) to 7, m_halfDay is 1 (AM) or 2 (PM). 0 means that the text doesn't contain the value.
    int m_weekday = 0, m_halfDay = 0;
    std::optional<TimeSpan> m_offset;
};

}

std::string ToText(DateTime date, DateForm form) { return Written<std::string>(date, form); }
PooledText ToPooledText(DateTime date, DateForm form) { return Written<PooledText>(date, form); }

std::optional<DateTime> ParseDate(std::string_view text, DateForm form) { return DateReader(text, form).ReadExactly(); }

std::string ToShortDateText(DateTime date) { return ToText(date, {shortDatePattern()}); }

std::optional<DateTime> ParseShortDate(std::string_view text) {
    return DateReader(Trimmed(text), {shortDatePattern(), DateKind::Utc}).ReadAmongBlanks();
}

}
