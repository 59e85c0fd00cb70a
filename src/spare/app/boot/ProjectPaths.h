#pragma once
#include <string_view>

// Folder names for editing tools. The game itself doesn't use them, because it reads the content package.
namespace ProjectPaths {

inline constexpr std::string_view GameFolder = "Assets/Vrisk Assets/";
inline constexpr std::string_view ConfigurationFolder = "Assets/Vrisk Assets/Configuration/";

}
