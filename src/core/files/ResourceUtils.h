#pragma once
#include <string>
#include <string_view>

// Functions for the paths of resources. The parts of a path are separated by "/".
namespace Quovell::ResourceUtils {

struct PathAndName {
    std::string_view path, name;
};

std::string CurrentSceneName();
inline std::string_view GetResourceLeafName(std::string_view path) { return path.substr(path.rfind('/') + 1); }
// Splits "a/b/c" into the path "a/b" and the name "c". "/c" has an empty path and the name "/c".
PathAndName SplitPathAndName(std::string_view fullPath);
// Puts a slash between the two parts, unless the first part ends with one or either part is empty.
std::string CombinePaths(std::string_view first, std::string_view second);
// Returns the relative path from one path to the other, ignoring case. From "a/b/c/" to "a/b/d", it is "../d".
std::string GetPathDifference(std::string_view from, std::string_view to);

}

namespace ResourceUtils = Quovell::ResourceUtils;
