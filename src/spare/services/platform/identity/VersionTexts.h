#pragma once
#include "common/VersionIdentifiers.h"
#include "core/Engine.h"
#include "core/time/Version.h"

// Converts and compares version texts of the form major.minor.point.
namespace VersionIdentifiers {

using Numbers = std::array<int, 3>;
enum class Comparison { Equal, Newer, Older };

inline Quovell::Version SysVersion() { return Quovell::Version(Version); }
const std::string& BundleIdentifier();

inline std::string IntsToString(int major, int minor, int point) {
    return fmt::format("{}.{}.{}", major, minor, point);
}
std::optional<Numbers> TryParseStringToInts(std::string_view text);
inline bool IsValidVersionString(std::string_view text) { return TryParseStringToInts(text).has_value(); }

// Compares the first `depth` + 1 numbers of two versions. Throws if a version doesn't begin with three numbers.
Comparison CheckVersionNumbers(std::string_view toCheck, std::string_view expected, int depth);

}
