#pragma once
#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

// Numbers and texts in binary formats: little-endian on every machine.
namespace engine {

template <class T>
    requires std::is_arithmetic_v<T>
void AppendLittleEndian(std::string& bytes, T value) {
    auto raw = std::bit_cast<std::array<char, sizeof(T)>>(value);
    if constexpr (std::endian::native == std::endian::big) std::ranges::reverse(raw);
    bytes.append(raw.data(), raw.size());
}

// Takes the number off the front of the bytes; none when they are too few.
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

// A text follows its length, which has 32 bits.
inline void AppendSizedText(std::string& bytes, std::string_view text) {
    AppendLittleEndian(bytes, std::uint32_t(text.size()));
    bytes += text;
}
// None when the bytes are fewer than the length says.
inline std::optional<std::string_view> TakeSizedText(std::string_view& bytes) {
    const std::optional<std::uint32_t> length = TakeLittleEndian<std::uint32_t>(bytes);
    if (!length || *length > bytes.size()) return {};
    const std::string_view text = bytes.substr(0, *length);
    bytes.remove_prefix(*length);
    return text;
}

}
