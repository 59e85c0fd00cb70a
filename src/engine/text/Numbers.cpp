/*
 * Converts numbers to text and back without using the locale. Floating-point values become decimal
 * digits in ShortestDigits(), and LayOut() rounds these and sets the separators; integers shown to
 * the player take the same path through LayOut(). Parsing goes through ParseWhole(), which refuses
 * text that is not used up completely.
 */
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <fmt/format.h>

namespace engine {

namespace {

// The decimal digits of a finite number. Rounding these digits instead of the binary value turns 2.675 into 2.68, as
// players expect.
struct Digits {
    bool negative = false;
    std::string digits;
    int point = 0; // exponent: the number is 0.<digits> * 10^point

    // Places outside the stored digits count as '0', which supplies leading and trailing zeros.
    // 0.05 is stored as "5" with point -1, so places -1 and 0 give '0' and '5'.
    char At(int place) const { return place >= 0 && place < int(digits.size()) ? digits[place] : '0'; }
    int Decimals() const { return std::max(0, int(digits.size()) - point); }
};

// The value must be finite. 2.675 is written as "2.675e+00" and becomes the digits "2675" with
// point 1. T matters: a float widened to double first would show extra digits.
template <std::floating_point T> Digits ShortestDigits(T value) {
    char buffer[32];
    const std::string_view text(
        buffer, std::to_chars(buffer, std::end(buffer), std::abs(value), std::chars_format::scientific).ptr);
    const std::size_t mark = text.find('e');
    Digits number{value < 0, std::string(text.substr(0, mark)), *ParseNumber<int>(text.substr(mark + 1)) + 1};
    std::erase(number.digits, '.');
    return number;
}

// Rounds to the given number of decimals. For 2.675 and 2 decimals, 3 digits are kept, the next is
// '5', and "267" becomes "268". If a number rounds down to nothing, its digits end up empty.
void RoundHalfAway(Digits& number, int decimals) {
    const int kept = number.point + decimals;
    if (kept >= int(number.digits.size())) return;
    const bool up = number.At(kept) >= '5';
    number.digits.resize(std::max(kept, 0));
    if (!up) return;
    while (number.digits.ends_with('9')) number.digits.pop_back();
    // Either all kept digits were nines or none were kept, so the carry opens a new place in
    // front: 9.99 with 1 decimal becomes "1" with point 2, which is 10.0.
    if (number.digits.empty()) {
        number.digits = "0";
        ++number.point;
    }
    ++number.digits.back();
}

std::string LayOut(Digits number, int decimals, const NumberStyle& style) {
    decimals = std::max(decimals, 0);
    RoundHalfAway(number, decimals);
    // Empty digits mean that the number was rounded to zero, so -0.04 with 1 decimal is "0.0" and
    // not "-0.0".
    std::string text = number.negative && !number.digits.empty() ? "-" : "";
    // `left` counts the whole digits still to write, including the current one. In 1234 the
    // separator follows the '1', where it is 4. At least one digit is written, so 0.5 gets its
    // leading zero.
    for (int left = std::max(number.point, 1); left > 0; --left) {
        text += number.At(number.point - left);
        if (left > 1 && left % 3 == 1) text += style.groupSeparator;
    }
    if (decimals > 0) text += style.decimalSeparator;
    for (int place = 0; place < decimals; ++place) text += number.At(number.point + place);
    return text;
}

std::string NameOfNonFinite(double value) { return std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity"; }

template <std::floating_point T> std::string ShortestText(T value) {
    if (!std::isfinite(value)) return NameOfNonFinite(value);
    const NumberStyle plain{"", "."};
    Digits number = ShortestDigits(value);
    const int exponent = number.point - 1;
    // Exponents from -4 to 14 are written in full. Others keep one digit before the point, which
    // is why the point is set to 1 before Decimals() is called.
    if (exponent > -5 && exponent < 15) return LayOut(number, number.Decimals(), plain);
    number.point = 1;
    return fmt::format("{}E{:+03}", LayOut(number, number.Decimals(), plain), exponent);
}

template <std::floating_point T> std::string ShownText(T value, int decimals, const NumberStyle& style) {
    return std::isfinite(value) ? LayOut(ShortestDigits(value), decimals, style) : NameOfNonFinite(value);
}

// Stopping early counts as failure, so "12abc" is refused, as is a value too large for T. The
// optional base is passed on to std::from_chars.
template <class T> std::optional<T> ParseWhole(std::string_view text, auto... base) {
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, base...);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}

std::optional<bool> ParseFlag(std::string_view text) {
    if (EqualIgnoringCase(text, "true")) return true;
    if (EqualIgnoringCase(text, "false")) return false;
    return {};
}

}

std::string ToText(float value) { return ShortestText(value); }
std::string ToText(double value) { return ShortestText(value); }

template <class T> std::optional<T> ParseNumber(std::string_view text) {
    text = Trimmed(text);
    if constexpr (std::same_as<T, bool>) {
        return ParseFlag(text);
    } else {
        // std::from_chars accepts no plus sign, so one is removed here. "+-5" keeps its plus and
        // therefore fails.
        if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
        const std::optional<T> value = ParseWhole<T>(text);
        // Accept only "NaN" and "Infinity", which ToText() writes. The standard library also accepts spellings such as
        // "inf".
        if (value && !std::isfinite(*value) && text != NameOfNonFinite(*value)) return {};
        return value;
    }
}

// The template's body is only in this file, so a further number type needs its own line here.
template std::optional<bool> ParseNumber(std::string_view);
template std::optional<signed char> ParseNumber(std::string_view);
template std::optional<unsigned char> ParseNumber(std::string_view);
template std::optional<short> ParseNumber(std::string_view);
template std::optional<unsigned short> ParseNumber(std::string_view);
template std::optional<int> ParseNumber(std::string_view);
template std::optional<unsigned> ParseNumber(std::string_view);
template std::optional<long> ParseNumber(std::string_view);
template std::optional<unsigned long> ParseNumber(std::string_view);
template std::optional<long long> ParseNumber(std::string_view);
template std::optional<unsigned long long> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

std::optional<std::uint64_t> ParseHex(std::string_view digits) { return ParseWhole<std::uint64_t>(digits, 16); }

std::string ToPaddedText(std::int64_t value, int minDigits) {
    // The width includes the minus sign, so a negative number gets one more: -5 with 3 digits has
    // width 4.
    return fmt::format("{:0{}}", value, std::max(minDigits, 1) + (value < 0));
}

std::string ToHexText(std::uint64_t value, int minDigits) {
    return fmt::format("{:0{}X}", value, std::max(minDigits, 1));
}

std::string ToShownText(std::int64_t value, int decimals, const NumberStyle& style) {
    // Cutting the sign off the text avoids negating the value, which would overflow for the
    // smallest std::int64_t.
    const std::string digits = std::to_string(value).substr(value < 0);
    return LayOut({value < 0, digits, int(digits.size())}, decimals, style);
}

std::string ToShownText(float value, int decimals, const NumberStyle& style) {
    return ShownText(value, decimals, style);
}
std::string ToShownText(double value, int decimals, const NumberStyle& style) {
    return ShownText(value, decimals, style);
}

}
