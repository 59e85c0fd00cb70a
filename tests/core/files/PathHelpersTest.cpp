/*
 * Checks joining, splitting and comparing of paths, and the escaping of web addresses, in one
 * table of results and expected texts.
 */
#include "core/files/ResourceUtils.h"
#include "core/files/UrlUtils.h"
#include <gmock/gmock.h>

namespace {

using namespace ResourceUtils;

TEST(PathHelpers, PathsAndAddressesAreJoinedAndSplit) {
    // Relative paths ignore case when comparing but keep the target's own spelling, and a trailing
    // slash makes the start a folder, hence "../d". A plus sign is escaped in the path that also
    // has a space, but not in the query.
    const std::pair<std::string, const char*> cases[] = {
        {CombinePaths("a", "b"), "a/b"},
        {CombinePaths("a/", "b"), "a/b"},
        {CombinePaths("", "b"), "b"},
        {CombinePaths("a", ""), "a"},
        {std::string(SplitPathAndName("a/b/c").path), "a/b"},
        {std::string(SplitPathAndName("/c").name), "/c"},
        {std::string(GetResourceLeafName("a/b/c")), "c"},
        {GetPathDifference("a/b/c", "A/b/D"), "D"},
        {GetPathDifference("a/b/c/", "a/b/d"), "../d"},
        {GetPathDifference("a/x", "a/"), "./"},
        {GetPathDifference("a/x", "b/y"), "b/y"},
        {UrlUtils::GetEscaped("https://example.com/a b+c?d=e+f"), "https://example.com/a%20b%2Bc?d=e+f"},
        {UrlUtils::GetEscaped("https://example.com/b+c"), "https://example.com/b+c"},
        {UrlUtils::GetEscaped("no address+here"), "no address+here"},
    };
    for (const auto& [result, expected] : cases) EXPECT_EQ(result, expected);
}

}
