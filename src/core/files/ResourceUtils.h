#pragma once
#include <string>
#include <string_view>

// Paths of resources, with "/" between their parts.
namespace Quovell::ResourceUtils {

struct PathAndName {
    std::string_view path, name;
};

std::string CurrentSceneName();
inline std::string_view GetResourceLeafName(std::string_view path) { return path.substr(path.rfind('/') + 1); }
// At the last slash; one at the very start belongs to the name.
PathAndName SplitPathAndName(std::string_view fullPath);
// Adds a slash between them unless the first ends with one, or either is empty.
std::string CombinePaths(std::string_view first, std::string_view second);
// The way from one to the other, without regard to case: from "a/b/c/" to "a/b/d" it is "../d".
std::string GetPathDifference(std::string_view from, std::string_view to);

}

namespace ResourceUtils = Quovell::ResourceUtils;
