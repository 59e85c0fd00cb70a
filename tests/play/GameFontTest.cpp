/*
 * Checks that the default font can lay out the everyday letters of each listed language, taking
 * the letters from ICU's locale data and reporting the missing ones by code point.
 */
#include "engine/ui/text/Font.h"
#include "support/WorldTest.h"
#include <unicode/ulocdata.h>
#include <unicode/uniset.h>

using namespace engine;
using GameFont = WorldTest;

TEST_F(GameFont, HasTheLettersOfEveryLanguage) {
    const char* locales[] = {"en", "fr", "it",      "de", "es", "zh", "zh_Hant", "ja", "ko", "ru", "tr",  "ar",
                             "pt", "nl", "af",      "bs", "bg", "ca", "hr",      "cs", "da", "et", "fil", "fi",
                             "el", "he", "hi",      "hu", "id", "lv", "lt",      "ms", "mt", "no", "fa",  "pl",
                             "ro", "sr", "sr_Latn", "sk", "sl", "sv", "th",      "uk", "ur", "vi", "cy"};
    const Ref<Font> font = Font::Default();
    ASSERT_TRUE(font);
    for (const char* locale : locales) {
        UErrorCode status = U_ZERO_ERROR;
        const icu::LocalULocaleDataPointer data(ulocdata_open(locale, &status));
        icu::UnicodeSet letters;
        // The case mappings add the capitals, because exemplar sets list letters in lower case.
        ulocdata_getExemplarSet(data.getAlias(), letters.toUSet(), USET_ADD_CASE_MAPPINGS, ULOCDATA_ES_STANDARD,
                                &status);
        // A failed load leaves the set empty, which stops the test here, because an empty set
        // would have no missing letters and pass.
        ASSERT_GT(letters.size(), 20) << locale;
        std::string missing;
        for (int range = 0; range < letters.getRangeCount(); ++range)
            for (int letter = letters.getRangeStart(range); letter <= letters.getRangeEnd(range); ++letter)
                if (!font->Advance(letter, 1)) missing += fmt::format("U+{:04X} ", letter);
        EXPECT_EQ(missing, "") << locale;
    }
}
