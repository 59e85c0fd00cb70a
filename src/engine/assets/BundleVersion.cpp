/*
 * Converts a version between its two 64-bit halves and text, the high half first.
 */
#include "engine/assets/BundleVersion.h"
#include "engine/text/Numbers.h"
#include <fmt/format.h>

namespace engine {

BundleVersion BundleVersion::Parse(std::string_view digits) {
    if (digits.size() != 32) return {};
    const std::optional<std::uint64_t> high = ParseHex(digits.substr(0, 16)), low = ParseHex(digits.substr(16));
    return high && low ? BundleVersion{*high, *low} : BundleVersion();
}

// Pads both halves: high 0 and low 255 give 30 zeros and "ff".
std::string BundleVersion::ToText() const { return fmt::format("{:016x}{:016x}", high, low); }

}
