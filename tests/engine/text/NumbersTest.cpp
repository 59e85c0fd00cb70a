/*
 * Checks how numbers become text and back, and how placeholders in a text are filled. Parsing
 * gives an optional, so a refused text can be told from a real zero.
 */
#include "engine/text/Numbers.h"
#include "engine/text/Placeholders.h"
#include <cmath>
#include <gmock/gmock.h>

using namespace engine;

namespace {

TEST(Numbers, AreWrittenWithTheShortestDigitsThatReadBack) {
    // Small and large magnitudes change to an exponent, between 0.0001 and 1e-5 at one end and
    // between 16777216 and 1.25e15 at the other.
    const std::pair<float, const char*> cases[] = {{0, "0"},
                                                   {7.5f, "7.5"},
                                                   {10, "10"},
                                                   {-0.1f, "-0.1"},
                                                   {0.0001f, "0.0001"},
                                                   {1e-5f, "1E-05"},
                                                   {1e20f, "1E+20"},
                                                   {1.25e15f, "1.25E+15"},
                                                   {16777216, "16777216"},
                                                   {-INFINITY, "-Infinity"}};
    for (const auto& [value, text] : cases) {
        EXPECT_EQ(ToText(value), text);
        EXPECT_EQ(ParseNumber<float>(text), value);
    }
    EXPECT_EQ(ToText(0.1 + 0.2), "0.30000000000000004");
    EXPECT_EQ(ToText(true), "True");
    // The width counts digits without the sign.
    EXPECT_EQ(ToPaddedText(-7, 3), "-007");
}

TEST(Numbers, AreNeverReadAsASilentZero) {
    EXPECT_EQ(ParseNumber<int>(" \t+42\n"), 42);
    EXPECT_EQ(ParseNumber<std::int64_t>("-9223372036854775808"), INT64_MIN);
    // An empty optional doesn't equal false, so this also proves that the text was accepted.
    EXPECT_EQ(ParseNumber<bool>(" fALSE"), false);
    // 2147483648 is one more than an int can hold.
    for (const char* text : {"", " ", "+", "+-1", "1 2", "1.0", "0x10", "2147483648", "12a"})
        EXPECT_FALSE(ParseNumber<int>(text)) << text;
    // 1e60 is beyond the range of a float and is refused rather than read as infinity.
    for (const char* text : {"", ".", "1,5", "1e", "1e60", "inf", "nan(1)"})
        EXPECT_FALSE(ParseNumber<float>(text)) << text;
    EXPECT_FALSE(ParseNumber<unsigned>("-1"));
    EXPECT_FALSE(ParseNumber<bool>("1"));
}

TEST(Numbers, AreShownInGroupsWithHalvesAwayFromZero) {
    // 2.675 is stored slightly below the half, so rounding its exact value would give 2.67.
    // Rounding 999.95 carries into a new group, and a negative number that rounds to zero loses
    // its sign.
    const struct {
        double value;
        int decimals;
        const char* text;
    } cases[] = {{0, 0, "0"},
                 {0.5, 0, "1"},
                 {-2.5, 0, "-3"},
                 {2.675, 2, "2.68"},
                 {999.95, 1, "1,000.0"},
                 {0.004, 2, "0.00"},
                 {-0.0004, 2, "0.00"},
                 {0.005, 2, "0.01"},
                 {0.095, 2, "0.10"},
                 {123456, 0, "123,456"},
                 {-1234567.5, 2, "-1,234,567.50"}};
    for (const auto& [value, decimals, text] : cases) EXPECT_EQ(ToShownText(value, decimals), text);
    // The magnitude of INT64_MIN doesn't fit in the same type, so negating it first would
    // overflow.
    EXPECT_EQ(ToShownText(INT64_MIN, 1, {"\u00A0", ","}), "-9\u00A0223\u00A0372\u00A0036\u00A0854\u00A0775\u00A0808,0");
}

TEST(Placeholders, AreFilledOnceInAnyOrderAndForm) {
    // Doubled braces stand for literal ones. The second argument is itself "{0}" and must come out
    // unchanged, so inserted text isn't filled again.
    EXPECT_EQ(FillPlaceholders("{1} {{{0}}} {1}", 0.1f, "{0}").value(), "{0} {0.1} {0}");
    // Hexadecimal shows -2 as its 32-bit pattern, and 2.25 rounds up to 2.3.
    EXPECT_EQ(FillPlaceholders("{0:D3} {0:00} {0:F1} {1:0.0} {2:N0} {3:X} {4}", 7, 2.25, 12345, -2, true).value(),
              "007 07 7.0 2.3 12,345 FFFFFFFE True");
    EXPECT_EQ(FillPlaceholders("plain").value(), "plain");
}

TEST(Placeholders, ReportWhatTranslatorsGetWrong) {
    // There is a single argument, a double: index 1 doesn't exist, and D is refused for it
    // although it suits the integer above.
    for (const char* text : {"{", "}", "{0", "a}b", "{}", "{1}", "{-1}", "{name}", "{0:Q}", "{0:D}", "{0:F2000000000}"})
        EXPECT_FALSE(FillPlaceholders(text, 1.5)) << text;
}

}
