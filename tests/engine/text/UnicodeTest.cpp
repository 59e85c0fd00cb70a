/*
 * Checks conversion between encodings, case mapping, ordering, and the cutting and matching of
 * strings.
 */
#include "engine/text/Unicode.h"
#include "engine/text/Strings.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

TEST(Unicode, DecodesToUnitsAndReplacesInvalidBytes) {
    EXPECT_EQ(ToUtf16("aé日😀"), u"aé日😀");
    EXPECT_EQ(ToUtf8(u"aé日😀"), "aé日😀");
    EXPECT_EQ(Utf16Length("aé日😀"), 5u);
    // Each UTF-16 unit outside ASCII gives one question mark, so the emoji gives two.
    EXPECT_EQ(ToAscii("aé😀"), "a???");
    // Both bytes of the overlong pair C0 AF are replaced singly, but the cut-off sequence E6 97 as
    // one.
    EXPECT_EQ(ToUtf32("\xC0\xAF|\xFF|\xE6\x97"), U"\uFFFD\uFFFD|\uFFFD|\uFFFD");
    EXPECT_EQ(ToUtf8(std::u16string{0xD83D, 'x'}), "\uFFFDx");
}

TEST(Unicode, MapsCaseOneCharacterToOne) {
    // The capital of ß would be two letters, so it stays.
    EXPECT_EQ(ToUpper("straße éяiı"), "STRAßE ÉЯIı");
    EXPECT_EQ(ToLower("ÉЯIİ"), "éяiİ");
    EXPECT_EQ(ToTitleCase("it's éCLAIR-time, NASA"), "It's Éclair-Time, NASA");
    EXPECT_TRUE(EqualIgnoringCase("ÉCRAN", "écran"));
    EXPECT_FALSE(EqualIgnoringCase("écran", "écrans"));
}

TEST(Unicode, SortsByCodeUnit) {
    EXPECT_LT(CompareText("Z", "a"), 0);
    EXPECT_LT(CompareText("a", "ab"), 0);
    // The emoji begins with the surrogate 0xD83D, below 0xFF21, though its code point is higher.
    // Comparing UTF-8 bytes would reverse this.
    EXPECT_LT(CompareText("😀", "\uFF21"), 0);
    EXPECT_GT(CompareIgnoringCase("Z", "a"), 0);
}

TEST(Strings, AreCutAndMatched) {
    EXPECT_EQ(Trimmed("\u3000 a b\u00A0\n"), "a b");
    EXPECT_THAT(Split(",a,,b", ','), ElementsAre("", "a", "", "b"));
    EXPECT_THAT(Split(",a,,b", ',', EmptyParts::Drop), ElementsAre("a", "b"));
    EXPECT_THAT(SplitLines("a\r\n\nb\rc"), ElementsAre("a", "", "b", "c"));
    // Inserted dots aren't searched again, or this would never end.
    EXPECT_EQ(ReplaceAll("a.b.", ".", ".."), "a..b..");
    EXPECT_TRUE(MatchesWildcards("log_1.old.txt", "log*.*.txt"));
    // The two sides of the star can't share the b.
    EXPECT_FALSE(MatchesWildcards("aba", "ab*ba"));
}

TEST(Strings, NameThingsByHashAndGuid) {
    // Pins the FNV-1a value, so a change of algorithm is noticed.
    EXPECT_EQ(StableHash("foobar"), 0xBF9CF968u);
    EXPECT_THAT(NewGuid(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_NE(NewGuid(), NewGuid());
}

}
