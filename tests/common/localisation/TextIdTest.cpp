/*
 * Pins the numbers behind text ids and languages, and checks that packaged tables load and format
 * their texts.
 */
#include "support/CoreTest.h"
#include "support/PackagedTexts.h"

namespace {

using TextIdTest = CoreTest;

TEST_F(TextIdTest, ValuesAreThoseOfTheServer) {
    EXPECT_EQ(int(Strings::NONE), -1225125244);
    EXPECT_EQ(int(Languages::EnglishUK), -1664971997);
    EXPECT_EQ(EnumExtentions::GetString(Strings(616056640)), "STORE_RINGS_DESC_x2");
    // The value 5 has no name, so it is shown as eight hexadecimal digits.
    EXPECT_EQ(EnumExtentions::GetString(Strings(5)), "0x00000005");
    EXPECT_EQ(EnumExtentions::GetString(Languages(5)), "0x00000005");
}

TEST_F(TextIdTest, TheGamesOwnLanguagesArePackaged) {
    for (const auto& [language, days] : {std::pair(Languages::EnglishUS, "3 days"),
                                         {Languages::EnglishUK, "3 days"},
                                         {Languages::ChineseSimplified, "3天"}}) {
        LoadPackagedTexts(language);
        EXPECT_EQ(StringTable::Format("TIME_DAYS"_text, 3), days);
        // Checked in each round, since both English tables give the same text.
        EXPECT_EQ(StringTable::StringsLanguage(), language);
    }
}

}
