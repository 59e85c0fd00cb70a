#include "core/time/VersionChecker.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include <algorithm>
#include <array>

namespace Quovell::VersionChecker {
namespace {

using Parts = std::array<int, 3>;

std::optional<Parts> ParseParts(std::string_view version) {
    if (version.empty()) return {};
    const std::vector<std::string> texts = engine::Split(version, '.');
    Parts parts{};
    for (std::size_t i = 0; i < std::min(parts.size(), texts.size()); ++i) {
        const std::optional<int> number = engine::ParseNumber<int>(texts[i]);
        if (!number) return {};
        parts[i] = *number;
    }
    return parts;
}

}

VersionComponent OutdatedComponent(std::string_view currentVersion, std::string_view expectedVersion) {
    using enum VersionComponent;
    const std::optional<Parts> current = ParseParts(currentVersion), expected = ParseParts(expectedVersion);
    if (!expected) return None;
    if (!current) return Major;
    if (*current >= *expected) return None;
    return std::array{Major, Minor, Point}[std::ranges::mismatch(*current, *expected).in1 - current->begin()];
}

}
