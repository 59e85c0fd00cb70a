/*
 * Converts colours to and from hexadecimal text, going through one byte per channel, so finer
 * differences are lost in the text.
 */
#include "engine/maths/Colour.h"
#include <charconv>
#include <fmt/format.h>

namespace engine {

std::optional<Colour> ParseColour(std::string_view text) {
    const bool hasAlpha = text.size() == 9;
    if (!text.starts_with('#') || (text.size() != 7 && !hasAlpha)) return {};
    const char* end = text.data() + text.size();
    std::uint32_t bits = 0;
    // Stopping before the end means that a character was not a hexadecimal digit.
    if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return {};
    // Adds full alpha: FF8000 becomes FF8000FF.
    if (!hasAlpha) bits = bits << 8 | 0xFF;
    return ToColour({std::uint8_t(bits >> 24), std::uint8_t(bits >> 16), std::uint8_t(bits >> 8), std::uint8_t(bits)});
}

std::string ToText(Colour colour) {
    const Colour32 bytes = ToColour32(colour);
    return fmt::format("#{:02X}{:02X}{:02X}{:02X}", bytes.r, bytes.g, bytes.b, bytes.a);
}

}
