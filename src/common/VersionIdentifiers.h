#pragma once
#include <string_view>

// The version of the game, as it is sent to servers, stored in saves and shown to the player.
namespace VersionIdentifiers {

inline constexpr std::string_view Version = "7.7.0";
inline constexpr std::string_view BundleVersion = "1732705758"; // build number of the game

}
