#pragma once
#include <string_view>

// Where an editor would keep the game's content. The running game reads its package instead.
namespace ProjectPaths {

inline constexpr std::string_view GameFolder = "Assets/Vrisk Assets/";
inline constexpr std::string_view ConfigurationFolder = "Assets/Vrisk Assets/Configuration/";

}
