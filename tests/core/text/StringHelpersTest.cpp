#include "core/text/StringExtensions.h"
#include <gmock/gmock.h>

namespace {

using namespace StringExtensions;

TEST(StringHelpers, TextsAreReshaped) {
    const std::pair<std::optional<std::string>, const char*> cases[] = {
        {ToSnake("HelloWorld"), "hello_world"},
        {ToSnake("ABCdef"), "ab_cdef"},
        {ToSnake("  Hello   World!! "), "hello_world"},
        {ToSnake("Level2Boss"), "level_2_boss"},
        {ToSnake("Level2fast", false, false), "level2fast"},
        {ToSnake("GroßÜber"), "groß_über"},
        {ToSnake("--"), ""},
        {AddSpaces("ABCDefGhi JK"), "ABC Def Ghi JK"},
        {RemoveWhitespace(" a\tb\u00a0c"), "abc"},
        {MakeNumeric("a1.5é", "."), "1.5"},
        {MakeAlphanumeric("é-1 +", "+"), "é1+"},
        {MakeAlphanumeric("  "), "  "},
        {Truncate("éééé", 3, "..."), "ééé..."},
        {Truncate("abc", 3, "..."), "abc"},
        {Format0PlaceholderTime("T", -1, 5), "T-01:05"},
        {Format0PlaceholderTime("", 123, -7, false), "123:07"},
        {Get0PlaceholderFormat(INT32_MIN, 2), "2147483648"},
        {TryRemoveFirstSubstring("a-b-c", "-"), "ab-c"},
        {TryRemoveLastSubstring("a-b-c", "-"), "a-bc"},
        {TryInsertFirstText("  x", "["), "  [x"},
        {TryInsertLastText(" é  ", "]"), " é]  "},
        {std::string(TrimEndString("a.b.b", ".b")), "a.b"},
    };
    for (const auto& [result, expected] : cases) EXPECT_EQ(result, expected);
    EXPECT_FALSE(TryRemoveFirstSubstring("abc", ""));
    EXPECT_FALSE(ToFloatInvariant("1.5x"));
    EXPECT_FALSE(HasSpecialChars("é-1", "-"));
    EXPECT_TRUE(HasSpecialChars("é 1", "-"));
    EXPECT_TRUE(IsUpper("É 1") && !IsUpper("Éa") && IsLower("é 1") && !IsLower("éA"));
}

TEST(StringHelpers, PositionsCountCharacters) {
    EXPECT_TRUE(ContainsAt("ébc", 1, "bc"));
    EXPECT_FALSE(ContainsAt("abc", 2, "cd"));
    EXPECT_FALSE(ContainsAt("abc", 4, "c"));
    EXPECT_FALSE(ContainsAt("abc", 3, ""));
    EXPECT_TRUE(ContainsAt("", 0, ""));
    EXPECT_EQ(TryGetCharacter("aé", 1), U'é');
    EXPECT_FALSE(TryGetCharacter("aé", 2));
    EXPECT_EQ(GetIndentSize("   "), 3);
    EXPECT_EQ(GetLastNonWhiteSpaceIndex("   "), 0);
}

}
