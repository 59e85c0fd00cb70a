#pragma once
#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

// Functions for numbers and texts in binary formats. Numbers are little-endian on every machine.
namespace engine {

template <class T>
    requires std::is_arithmetic_v<T>
void AppendLittleEndian(std::string& bytes, T value) {
    auto raw = std::bit_cast<std::array<char, sizeof(T)>>(value);
    if constexpr (std::endian::native == std::endian::big) std::ranges::reverse(raw);
    bytes.append(raw.data(), raw.size());
}

// Removes a number from the front of `bytes` and returns it. Returns nothing if there are too few bytes.
template <class T>
    requires(std::is_arithmetic_v<T> && !std::is_same_v<T, bool>)
std::optional<T> TakeLittleEndian(std::string_view& bytes) {
    std::array<char, sizeof(T)> raw;
    if (bytes.size() < raw.size()) return {};
    bytes.copy(raw.data(), raw.size());
    bytes.remove_prefix(raw.size());
    if constexpr (std::endian::native == std::endian::big) std::ranges::reverse(raw);
    return std::bit_cast<T>(raw);
}

// Appends the length of the text as a 32-bit number, then the text.
inline void AppendSizedText(std::string& bytes, std::string_view text) {
    AppendLittleEndian(bytes, std::uint32_t(text.size()));
    bytes += text;
}
// Removes a text and its length from the front of `bytes` and returns the text. Returns nothing if there are too few
// bytes.
inline std::optional<std::string_view> TakeSizedText(std::string_view& bytes) {
    const std::optional<std::uint32_t> length = TakeLittleEndian<std::uint32_t>(bytes);
    if (!length || *length > bytes.size()) return {};
    const std::string_view text = bytes.substr(0, *length);
    bytes.remove_prefix(*length);
    return text;
}

}
