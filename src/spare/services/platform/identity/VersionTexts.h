#pragma once
#include "common/VersionIdentifiers.h"
#include "core/Engine.h"
#include "core/time/Version.h"

// Versions of the form major.minor.point, as texts.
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

// Depth 0 looks at the major number alone, 2 at all three. Throws unless both begin with three numbers.
Comparison CheckVersionNumbers(std::string_view toCheck, std::string_view expected, int depth);

}
