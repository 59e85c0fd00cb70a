#include "engine/io/Paths.h"
#include "support/CoreTest.h"
#include "support/PackagedTexts.h"
#include <filesystem>

namespace {

using TextIdTest = CoreTest;

TEST_F(TextIdTest, ValuesAreThoseOfTheServer) {
    EXPECT_EQ(int(Strings::NONE), -1225125244);
    EXPECT_EQ(int(Languages::EnglishUK), -1664971997);
    EXPECT_EQ(EnumExtentions::GetString(Strings(616056640)), "STORE_RINGS_DESC_x2");
    EXPECT_EQ(EnumExtentions::GetString(Strings(5)), "0x00000005");
    EXPECT_EQ(EnumExtentions::GetString(Languages(5)), "0x00000005");
}

// The compiler takes any name, so a slip of the finger is found here.
TEST_F(TextIdTest, EveryIdInTheCodeIsListed) {
    constexpr std::string_view suffix = "\"_text";
    int found = 0;
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(Paths::Join(Paths::Folder(__FILE__), "../../../src"))) {
        const std::string code = Files::Read(file.path().string()).value_or("");
        for (std::size_t end = code.find(suffix); end != std::string::npos; end = code.find(suffix, end + 1), ++found) {
            const std::size_t start = code.rfind('"', end - 1) + 1;
            const std::string name = code.substr(start, end - start);
            if (name.empty()) continue; // the operator itself
            EXPECT_EQ(EnumExtentions::GetString(TextId(name)), name) << file.path().filename();
        }
    }
    EXPECT_GT(found, 0);
}

TEST_F(TextIdTest, TheGamesOwnLanguagesArePackaged) {
    for (const auto& [language, days] : {std::pair(Languages::EnglishUS, "3 days"),
                                         {Languages::EnglishUK, "3 days"},
                                         {Languages::ChineseSimplified, "3天"}}) {
        LoadPackagedTexts(language);
        EXPECT_EQ(StringTable::Format("TIME_DAYS"_text, 3), days);
        EXPECT_EQ(StringTable::StringsLanguage(), language);
    }
}

}
