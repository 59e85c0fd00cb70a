#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Converts numbers to text and back. The device's language has no influence: the decimal separator is a point, unless a
// NumberStyle sets another.
namespace engine {

// Writes integers in decimal digits and bools as "True" or "False".
template <std::integral T> std::string ToText(T value) {
    if constexpr (std::same_as<T, bool>) return value ? "True" : "False";
    else return std::to_string(value);
}
// Writes as few digits as are needed to read back the same value: "7.5", "10", "1E+20", "1E-05", "NaN", "-Infinity".
std::string ToText(float value);
std::string ToText(double value);

// Returns nullopt if the text is not a number that fits T. White space around the number is allowed. A bool is read
// from "true" or "false", in any letter case.
template <class T> std::optional<T> ParseNumber(std::string_view text);
// Reads hexadecimal digits in upper or lower case, without a prefix such as "0x".
std::optional<std::uint64_t> ParseHex(std::string_view digits);

// Fills up with leading zeros: with 3 digits, -5 becomes "-005".
std::string ToPaddedText(std::int64_t value, int minDigits);
// Writes hexadecimal digits in upper case.
std::string ToHexText(std::uint64_t value, int minDigits = 1);

// The separators that the player's language uses in numbers.
struct NumberStyle {
    std::string groupSeparator = ",";
    std::string decimalSeparator = ".";
};
// Writes numbers as the player sees them, with thousands separators and fixed decimals: "-1,234.50". Halves are rounded
// away from zero.
std::string ToShownText(std::int64_t value, int decimals = 0, const NumberStyle& style = {});
std::string ToShownText(float value, int decimals = 0, const NumberStyle& style = {});
std::string ToShownText(double value, int decimals = 0, const NumberStyle& style = {});
inline std::string ToShownText(int value, int decimals = 0, const NumberStyle& style = {}) {
    return ToShownText(std::int64_t(value), decimals, style);
}
// Like ToShownText(), but without thousands separators: "-1234.50".
template <class T> std::string ToFixedText(T value, int decimals) { return ToShownText(value, decimals, {"", "."}); }

}
