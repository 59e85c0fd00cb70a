/*
 * Splits, joins and compares resource paths as plain text, without looking at the file system.
 */
#include "core/files/ResourceUtils.h"
#include "core/Engine.h"
#include "engine/text/Unicode.h"

namespace Quovell::ResourceUtils {

std::string CurrentSceneName() { return std::string(GetResourceLeafName(Scene::ActiveScene().Name())); }

// Both parts are views into `fullPath`, so its text must outlive them.
PathAndName SplitPathAndName(std::string_view fullPath) {
    const std::size_t slash = fullPath.rfind('/');
    if (slash == fullPath.npos || slash == 0) return {"", fullPath};
    return {fullPath.substr(0, slash), fullPath.substr(slash + 1)};
}

std::string CombinePaths(std::string_view first, std::string_view second) {
    const bool needsSlash = !first.empty() && !second.empty() && !first.ends_with('/');
    return fmt::format("{}{}{}", first, needsSlash ? "/" : "", second);
}

std::string GetPathDifference(std::string_view from, std::string_view to) {
    const std::u32string start = ToUtf32(ToLower(from)), goal = ToUtf32(ToLower(to));
    if (start == goal) return "";
    const auto parting = std::ranges::mismatch(start, goal).in1;
    if (parting == start.begin()) return std::string(to);

    std::string way;
    for (auto folders = std::count(parting, start.end(), '/'); folders > 0; --folders) way += "../";
    // From "a/b/c/" to "a/b/d", the common text is "a/b/", one slash remains for "../", and "d"
    // starts at 4. Without a common slash, npos + 1 gives 0.
    const std::size_t afterCommonFolder = std::u32string_view(start.begin(), parting).rfind('/') + 1;
    way += ToUtf8(ToUtf32(to).substr(afterCommonFolder));
    // From "a/b" to "a/", nothing is left, so the folder itself is "./".
    return way.empty() ? "./" : way;
}

}
