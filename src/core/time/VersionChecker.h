#pragma once
#include <string_view>

// Compares versions of the form major.minor.point that come from servers and files. Further parts are ignored.
namespace Quovell::VersionChecker {

enum class VersionComponent { None, Major, Minor, Point };

// The first part in which the current version is behind. An expected version that cannot be read asks for nothing;
// a current one that cannot be read is behind in its major part.
VersionComponent OutdatedComponent(std::string_view currentVersion, std::string_view expectedVersion);

inline bool IsVersionUpToDate(std::string_view currentVersion, std::string_view expectedVersion) {
    return OutdatedComponent(currentVersion, expectedVersion) == VersionComponent::None;
}

}

namespace VersionChecker = Quovell::VersionChecker;
