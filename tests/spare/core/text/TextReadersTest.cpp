/*
 * Feeds small texts with awkward spots to a key and value parser, to the localisation strings and
 * to a string builder, and compares what comes out.
 */
#include "spare/core/text/KeyValueParser.h"
#include "spare/core/text/LocalisationStrings.h"
#include "spare/core/text/OpString.h"
#include "support/CoreTest.h"
#include <thread>

using Quovell::KeyValueParser;
using Texts = Quovell::Localisation::Strings;
using TextReadersTest = CoreTest;

TEST_F(TextReadersTest, LinesBecomeKeysAndValues) {
    using Entries = KeyValueParser::Entries;
    // The later a wins, the blank line is skipped, and only the first separator splits, so b keeps
    // "x=y". c has no separator and gets a null value, unlike "b:" below, whose value is empty.
    constexpr const char* text = "a = 0\na = 1\n\nb=x=y\nc";
    EXPECT_EQ(KeyValueParser().Parse(text), (Entries{{"a", "1"}, {"b", "x=y"}, {"c", {}}}));
    EXPECT_EQ(KeyValueParser().TrimNullValues(true).Parse(text).size(), 2u);
    EXPECT_EQ(
        KeyValueParser().TrimWhiteSpace(false).SetEntrySeparator(';').SetKeyValueSeparator(':').Parse(" a : 1;b:"),
        (Entries{{" a ", " 1"}, {"b", ""}}));
}

TEST_F(TextReadersTest, APlatformFileAddsToThePrimaryOneAndABadFileChangesNothing) {
    const auto file = [](const char* count, const char* id, const char* text) {
        return fmt::format(R"(<all><localisation count="{}"> <string id="{}"><text><entry language="fr">Non</entry>)"
                           R"(<entry language="en">{}</entry></text></string></localisation></all>)",
                           count, id, text);
    };
    Texts texts;
    EXPECT_EQ(texts.GetString("PLAY"), "Localisation file not loaded");
    EXPECT_TRUE(texts.LoadXMLStringsFile(file("1", "PLAY", " Play "), "EN", Texts::Type::Primary));
    EXPECT_TRUE(texts.LoadXMLStringsFile(file("1", "QUIT", "Quit"), "en", Texts::Type::Platform));
    // Counts that are negative, huge or not a number, broken XML and a wrong root each give one
    // error. PLAY and QUIT must survive them.
    for (const std::string& bad : {file("-1", "A", ""), file("2000000000", "A", ""), file("x", "A", ""),
                                   file("1", "A", "<"), std::string("<other/>")}) {
        const ExpectedErrors errors;
        EXPECT_FALSE(texts.LoadXMLStringsFile(bad, "en", Texts::Type::Primary));
        EXPECT_EQ(errors.Texts().size(), 1u);
    }
    // The key is trimmed and matched without regard to case, while the value keeps its spaces.
    EXPECT_EQ(texts.GetString(" play\r\n"), " Play ");
    EXPECT_EQ(texts.GetString("QUIT"), "Quit");
    // The count sets the length, so one string still gives three places.
    EXPECT_THAT(Texts::GetStringEntries(file("3", "A", "Yes"), "en").value().strings,
                testing::ElementsAre("", "Yes", ""));
}

TEST(OpStrings, OnlyTheFirstThreadHasASharedBuilder) {
    OpString builder = OpString::i() + " n" + INT32_MIN + '/' + UINT32_MAX + true + 1.5f + "  ";
    std::jthread([] {
        // Both builders are alive at once, so here they must be separate objects.
        OpString first = OpString::i() + "first", second = OpString::i() + "second";
        EXPECT_EQ((first + second).ToString(), "firstsecond");
    }).join();
    EXPECT_EQ(builder.Trim().ToString(), "n-2147483648/4294967295True1.5");
    // Replace heeds case, so the first call finds nothing and the second, after ToLower, finds
    // both words.
    EXPECT_EQ((OpString::i() + "Ring rInG").Replace("ring", "x").ToLower().Replace("ring", "x").ToUpper().ToString(),
              "X X");
    EXPECT_EQ((OpString::i() + "   ").Trim().ToString(), "   ");
}
