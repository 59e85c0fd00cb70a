#pragma once
#include <string_view>

// Which game this is, for servers, saves and the version text.
namespace VersionIdentifiers {

inline constexpr std::string_view Version = "7.7.0";
inline constexpr std::string_view BundleVersion = "1732705758"; // of this build

}
