#pragma once
#include "engine/base/Result.h"
#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// What fills one placeholder.
struct PlaceholderValue {
    PlaceholderValue(std::string text) : value(std::move(text)) {}
    PlaceholderValue(std::string_view text) : value(std::string(text)) {}
    PlaceholderValue(const char* text) : value(std::string(text)) {}
    PlaceholderValue(bool flag);
    PlaceholderValue(std::integral auto number) : value(std::int64_t(number)) {}
    PlaceholderValue(float number) : value(number) {}
    PlaceholderValue(double number) : value(number) {}

    std::variant<std::string, std::int64_t, float, double> value;
};

// Fills {0}, {1} ... in a text that translators or servers wrote; {{ and }} stand for braces. A number may be given a
// form: {0:D2} or {0:00} minimum digits, {0:F1} or {0:0.0} fixed decimals, {0:N0} groups, {0:X8} hexadecimal.
// Stray braces, a missing value and an unknown form are failures.
Result<std::string> FillPlaceholderList(std::string_view text, std::span<const PlaceholderValue> values);

template <class... Values> Result<std::string> FillPlaceholders(std::string_view text, const Values&... values) {
    return FillPlaceholderList(text, std::array<PlaceholderValue, sizeof...(Values)>{PlaceholderValue(values)...});
}

}
