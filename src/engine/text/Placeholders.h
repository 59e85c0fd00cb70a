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

// The value that replaces one placeholder such as {0}.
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

// Replaces {0}, {1} ... in a text by the values. The caller must handle a failure, because translators and servers can
// write wrong texts.
// A number may have a format: {0:D2} or {0:00} for minimum digits, {0:F1} or {0:0.0} for decimals, {0:N0} for thousands
// separators, {0:X8} for hexadecimal. {{ and }} become single braces.
Result<std::string> FillPlaceholderList(std::string_view text, std::span<const PlaceholderValue> values);

template <class... Values> Result<std::string> FillPlaceholders(std::string_view text, const Values&... values) {
    return FillPlaceholderList(text, std::array<PlaceholderValue, sizeof...(Values)>{PlaceholderValue(values)...});
}

}
