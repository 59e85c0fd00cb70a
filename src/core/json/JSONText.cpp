#include "core/json/JSONText.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <charconv>
#include <fmt/format.h>

namespace Quovell::JSONText {
namespace {

// Characters with a short escape, and the letters of these escapes: a tab is written as \t. The slash is only needed
// for reading.
constexpr std::string_view escapedCharacters = "\"\\\b\f\n\r\t/", escapeLetters = "\"\\bfnrt/";

bool IsPlain(char byte) { return byte >= ' ' && byte <= '~' && byte != '"' && byte != '\\'; }

void AppendEscaped(std::string& json, char32_t character) {
    const std::size_t shortForm = character < 128 ? escapedCharacters.find(char(character)) : std::string_view::npos;
    if (shortForm != std::string_view::npos) {
        json += {'\\', escapeLetters[shortForm]};
    } else if (character > 0xFFFF) {
        AppendEscaped(json, 0xD800 + ((character - 0x10000) >> 10));
        AppendEscaped(json, 0xDC00 + (character & 0x3FF));
    } else {
        fmt::format_to(std::back_inserter(json), "\\u{:04x}", std::uint32_t(character));
    }
}

// If the text begins with an escape of the form \uXXXX, removes the escape and returns its value. Otherwise returns
// nothing and leaves the text unchanged.
std::optional<char32_t> TakeUnit(std::string_view& escaped) {
    constexpr std::size_t length = 6;
    if (escaped.size() < length || !escaped.starts_with("\\u")) return {};
    const std::optional<std::uint64_t> unit = engine::ParseHex(engine::Trimmed(escaped.substr(2, 4)));
    if (unit) escaped.remove_prefix(length);
    return unit;
}

// If the text begins with an escape such as \u00e9, removes the escape and returns its character. Also joins two
// escapes that form a surrogate pair.
std::optional<char32_t> TakeCharacter(std::string_view& escaped) {
    const std::optional<char32_t> first = TakeUnit(escaped);
    if (!first || *first < 0xD800 || *first > 0xDFFF) return first;
    std::string_view rest = escaped;
    const char32_t second = TakeUnit(rest).value_or(0);
    if (*first >= 0xDC00 || second < 0xDC00 || second > 0xDFFF) return engine::replacementCharacter;
    escaped = rest;
    return 0x10000 + ((*first - 0xD800) << 10) + (second - 0xDC00);
}

std::optional<std::uint64_t> ParseWhole(std::string_view digits) {
    std::uint64_t value = 0;
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), value);
    if (error != std::errc() || end != digits.end()) return {};
    return value;
}

// Removes the sign from "-5", "5-" or "5+", and returns true if the number is negative. Returns nothing for an invalid
// number such as "--5".
std::optional<bool> TakeSign(std::string_view& number) {
    const bool negative = number.starts_with('-') || number.ends_with('-');
    if (number.starts_with('-')) number.remove_prefix(1);
    else if (negative || number.ends_with('+')) number.remove_suffix(1);
    if (number.empty() || number.starts_with('-')) return {};
    return negative;
}

// Parses a number with an exponent: "15e2" is 1500. Returns nothing if the result is not a whole number.
std::optional<std::uint64_t> ParseWithExponent(std::string_view number) {
    const std::size_t mark = number.find_first_of("eE");
    if (mark == number.npos) return {};
    std::optional<std::uint64_t> value = ParseWhole(number.substr(0, mark));
    const std::optional<int> exponent = engine::ParseNumber<int>(number.substr(mark + 1));
    if (!value || !exponent) return {};
    if (*value == 0) return 0;
    for (int i = 0; i < *exponent; ++i)
        if (__builtin_mul_overflow(*value, 10, &*value)) return {};
    for (int i = 0; i > *exponent; --i) {
        if (*value % 10 != 0) return {};
        *value /= 10;
    }
    return value;
}

}

void AppendString(std::string& json, std::string_view text) {
    json += '"';
    for (std::size_t position = 0; position < text.size();) {
        const std::size_t start = position;
        while (position < text.size() && IsPlain(text[position])) ++position;
        json += text.substr(start, position - start);
        if (position < text.size()) AppendEscaped(json, engine::NextCharacter(text, position));
    }
    json += '"';
}

void AppendInteger(std::string& json, std::int64_t value) {
    const fmt::format_int digits(value);
    json.append(digits.data(), digits.size());
}

bool Unescape(std::string_view escaped, std::string& text) {
    while (true) {
        const std::size_t backslash = escaped.find('\\');
        text += escaped.substr(0, backslash);
        if (backslash == escaped.npos) return true;
        escaped.remove_prefix(backslash);
        if (escaped.size() < 2) return false;

        if (escaped[1] == 'u') {
            const std::optional<char32_t> character = TakeCharacter(escaped);
            if (!character) return false;
            engine::AppendCharacter(text, *character);
        } else {
            std::size_t end = 1;
            const std::size_t shortForm = escapeLetters.find(escaped[1]);
            // Leave out unknown escapes, such as \q.
            if (shortForm != escapeLetters.npos) text += escapedCharacters[shortForm];
            engine::NextCharacter(escaped, end);
            escaped.remove_prefix(end);
        }
    }
}

std::optional<std::int64_t> ParseInteger(std::string_view number) {
    const std::optional<bool> negative = TakeSign(number);
    if (!negative) return {};
    const auto magnitude = ParseWhole(number).or_else([&] { return ParseWithExponent(number); });
    if (!magnitude || *magnitude > std::uint64_t(INT64_MAX) + *negative) return {};
    return std::int64_t(*negative ? -*magnitude : *magnitude);
}

std::optional<double> ParseDouble(std::string_view number) {
    const std::optional<bool> negative = TakeSign(number);
    if (!negative) return {};
    double magnitude = 0;
    const auto [end, error] = std::from_chars(number.begin(), number.end(), magnitude);
    if (error == std::errc::invalid_argument || end != number.end()) return {};
    // from_chars reports the same error for numbers that are too small, but these count as 0.
    if (error != std::errc() && std::isinf(std::strtod(std::string(number).c_str(), nullptr))) return {};
    return *negative ? -magnitude : magnitude;
}

}
