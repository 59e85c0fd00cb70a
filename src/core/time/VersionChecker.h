#pragma once
#include <string_view>

// Compares versions that come from servers and files. They have the form major.minor.point, and further parts are
// ignored.
namespace Quovell::VersionChecker {

enum class VersionComponent { None, Major, Minor, Point };

// Returns the first part in which the current version is too old, or None. Returns None if the expected version cannot
// be read, and Major if only the current version cannot be read.
VersionComponent OutdatedComponent(std::string_view currentVersion, std::string_view expectedVersion);

inline bool IsVersionUpToDate(std::string_view currentVersion, std::string_view expectedVersion) {
    return OutdatedComponent(currentVersion, expectedVersion) == VersionComponent::None;
}

}

namespace VersionChecker = Quovell::VersionChecker;
