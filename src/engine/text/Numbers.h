#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Numbers as text and back. Nothing here depends on the device's language: the decimal mark is a point.
namespace engine {

// Integers plain; flags as "True" and "False".
template <std::integral T> std::string ToText(T value) {
    if constexpr (std::same_as<T, bool>) return value ? "True" : "False";
    else return std::to_string(value);
}
// The shortest digits that read back equal: "7.5", "10", "1E+20", "1E-05", "NaN", "-Infinity".
std::string ToText(float value);
std::string ToText(double value);

// Blanks around it and a sign are allowed. None for anything else, and for a number that the type cannot hold.
// For all integers from 8 to 64 bits, float and double; as bool it reads "true" and "false" in any case.
template <class T> std::optional<T> ParseNumber(std::string_view text);
// Hexadecimal digits alone, in either case.
std::optional<std::uint64_t> ParseHex(std::string_view digits);

// Zeros in front up to that many digits, the sign before them.
std::string ToPaddedText(std::int64_t value, int minDigits);
// In upper case.
std::string ToHexText(std::uint64_t value, int minDigits = 1);

// How a language shows numbers to the player.
struct NumberStyle {
    std::string groupSeparator = ",";
    std::string decimalSeparator = ".";
};
// Groups of three, that many decimals, halves away from zero, the sign in front: "-1,234.50".
std::string ToShownText(std::int64_t value, int decimals = 0, const NumberStyle& style = {});
std::string ToShownText(float value, int decimals = 0, const NumberStyle& style = {});
std::string ToShownText(double value, int decimals = 0, const NumberStyle& style = {});
inline std::string ToShownText(int value, int decimals = 0, const NumberStyle& style = {}) {
    return ToShownText(std::int64_t(value), decimals, style);
}
// The same without groups: "-1234.50".
template <class T> std::string ToFixedText(T value, int decimals) { return ToShownText(value, decimals, {"", "."}); }

}
