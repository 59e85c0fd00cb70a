/*
 * Checks which language the game settles on, where its texts come from and how pages and number
 * formats follow. Boot starts the game anew with the device's language, Receive delivers new texts
 * as a download would, and a change of language needs some frames until its file is read. Texts
 * can come from the packaged file, from a cached one or, failing both, from the default language
 * EnglishUS, so most tests read the text of one button to see which source won.
 */
#include "common/localisation/LocalisationTest.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/LocalisedAudioClip.h"
#include "common/localisation/LocalisedStringStatic.h"
#include "common/localisation/LocalisedUIString.h"
#include "engine/device/Device.h"
#include "engine/ui/Text.h"
#include "support/AllocationCounter.h"

using testing::ElementsAre, testing::HasSubstr;

namespace {

constexpr Strings play = "BUTTON_PLAY"_text;

TEST_F(LocalisationTest, EachStartSettlesOneLanguageAndHasTexts) {
    // The language and its texts can differ: German has no packaged texts and shows EnglishUS, yet
    // its bundles are still chosen by "de". A device language without a match, such as Basque,
    // becomes EnglishUS altogether.
    const struct {
        const char* device;
        Languages language;
        const char *texts, *bundle;
    } cases[] = {
        {"English", Languages::EnglishUK, "EnglishUK", "en"},
        {"Basque", Languages::EnglishUS, "EnglishUS", "en"},
        {"EnglishAus", Languages::EnglishUS, "EnglishUS", "en"}, // the game knows this name, but no device uses it
        {"French", Languages::French, "French", "fr"},
        {"German", Languages::German, "EnglishUS", "de"},
        {"Chinese", Languages::ChineseSimplified, "EnglishUS", "zh"},
    };
    for (const auto& [device, language, texts, bundle] : cases) {
        for (const bool storeFirst : {false, true}) {
            Device::language.Set(device);
            Boot(storeFirst);
            // Exactly one change may be announced, whichever way round the start goes, or
            // listeners would load things for a language that is dropped again.
            EXPECT_THAT(m_changes, ElementsAre(language)) << device;
            EXPECT_EQ(StringTable::GetString(play), texts);
            EXPECT_EQ(QVLanguageState::GetGameLanguageAsTwoLetterCode(), bundle);
            EXPECT_EQ(Font::Language(), NameOf(language));
        }
    }
}

TEST_F(LocalisationTest, AChosenLanguageOutlastsARestartUntilItIsCleared) {
    Boot();
    // Returns false because the game already runs in this language.
    EXPECT_FALSE(Language::OverrideLanguage(Languages::EnglishUK));
    EXPECT_TRUE(Language::OverrideLanguage(Languages::French));
    QVPropertyStore::Save();
    Boot();
    QVPropertyStore::Load();
    // The store is loaded only after the start, yet French is the one language announced: the
    // device's own is not announced first.
    EXPECT_THAT(m_changes, ElementsAre(Languages::French));
    EXPECT_EQ(QVLanguageState::GetCurrentLanguageStringLowerCase(), "french");

    Language::ClearOverrideLanguage();
    RunFrames(5);
    EXPECT_EQ(StringTable::GetString("button_play"), "EnglishUK");
}

TEST_F(LocalisationTest, AFileThatIsStillOnItsWayNeverReplacesNewerTexts) {
    Boot();
    Receive({{"BUTTON_PLAY", "cached"}});
    // French is still being read when the next line switches back. If its file were applied on
    // arrival, it would replace the cached texts.
    Language::OverrideLanguage(Languages::French);
    Language::OverrideLanguage(Languages::EnglishUK);
    RunFrames(5);
    EXPECT_EQ(StringTable::GetString(play), "cached");
}

TEST_F(LocalisationTest, OnlyAWholeCacheThatIsNotOlderThanTheGameIsUsed) {
    Boot();
    Receive({{"BUTTON_PLAY", "cached"}});
    const std::string path = Folders::Data() + "/Text-EnglishUK";
    EXPECT_EQ(Files::Read(path + "-Version").value(), Device::version());

    Device::version.Set("7.7.0");
    // A cache of the same version or a newer one is used, also with fewer parts, as in "8.0". An
    // older version or one that cannot be read sends the game back to the packaged texts.
    const struct {
        const char *version, *text;
    } cases[] = {
        {"", "EnglishUK"}, {"abc", "EnglishUK"}, {"7.6.9", "EnglishUK"}, {"7.7.0", "cached"}, {"8.0", "cached"}};
    for (const auto& [version, text] : cases) {
        Files::Write(path + "-Version", version).value();
        Boot();
        EXPECT_EQ(StringTable::GetString(play), text) << version;
    }

    const std::string whole = Files::Read(path).value();
    // The last row left version 8.0 behind, so only the missing end of the file can be the reason
    // for refusing it. Each shorter length is tried, from an empty file to one byte less than the
    // whole.
    for (std::size_t length = 0; length < whole.size(); ++length) {
        Files::Write(path, whole.substr(0, length)).value();
        Boot();
        EXPECT_EQ(StringTable::GetString(play), "EnglishUK") << length;
        // The same torn data handed in while the game runs must leave the current table in place.
        StringTable::Instance()->UpdateLocalisationDefinition(whole.substr(0, length));
        EXPECT_TRUE(StringTable::StringExists(play) && StringTable::GetCurrentLanguageData()) << length;
    }
}

TEST_F(LocalisationTest, ADamagedFileGivesWayToTheDefaultLanguage) {
    Files::Write(PackagedPath(Languages::French), "\xFF").value();
    Device::language.Set("French");
    const ExpectedErrors errors;
    Boot();
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("French.bytes")));
    EXPECT_EQ(StringTable::GetString(play), "EnglishUS");
    EXPECT_EQ(StringTable::Instance()->UnreadableFile(), "");
}

// German already falls back to EnglishUS, which is gone as well. The failure is reported once and
// not for each attempt.
TEST_F(LocalisationTest, WithoutTheDefaultLanguageThereIsOneError) {
    Files::Delete(PackagedPath(Languages::EnglishUS)).value();
    Device::language.Set("German");
    const ExpectedErrors errors;
    Boot();
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("default language EnglishUS")));
    EXPECT_FALSE(StringTable::AreStringsLoaded());
}

TEST_F(LocalisationTest, OpenPagesAndNumbersFollowANewTable) {
    Boot();
    Text& label = Make<Text>();
    LocalisedUIString& binding = label.GetObject().Add<LocalisedUIString>();
    binding.SetIdentifier("BUTTON_QUIT"_text);
    Text& capitals = Make<Text>();
    auto& properties = capitals.GetObject().Add<LocalisedStringProperties>();
    Loader().LoadFields(properties, Authored::Map({Authored::Text("Capital", "capitalization"),
                                                   Authored::Text("BUTTON_PLAY", "localisationID")}));
    // Added after the properties have been filled, so it finds the identifier and the capitals
    // when it starts.
    capitals.GetObject().Add<LocalisedStringStatic>();
    RunFrames(1);
    // The packaged texts have no BUTTON_QUIT, so the label shows a placeholder. Without a
    // separator in the table, numbers stay ungrouped too.
    EXPECT_EQ(label.GetText(), "NO STRING_ID SET");
    EXPECT_EQ(capitals.GetText(), "ENGLISHUK");
    EXPECT_EQ(LanguageUtils::FormatNumber(1234567), "1234567");

    Receive({{"BUTTON_QUIT", "Quit"}, {"NUMBER_SEPARATOR", "."}, {"DECIMAL_SEPARATOR", ","}, {"NONE", "never"}});
    RunFrames(1);
    EXPECT_EQ(label.GetText(), "Quit");
    EXPECT_EQ(LanguageUtils::FormatNumber(1234567), "1.234.567");
    // Holds although the received table has an entry of that name.
    EXPECT_EQ(StringTable::GetString(Strings::NONE), "");
    // Spaces and case in an identifier do not matter, and the empty one that follows leaves the
    // text as it was.
    properties.SetLocalisationIDAndUpdateText(" button_quit \n");
    properties.SetLocalisationIDAndUpdateText("");
    EXPECT_EQ(capitals.GetText(), "QUIT");

    // While inactive the label misses the new table, so it has to catch up on activation, before
    // any frame has run.
    label.GetObject().SetActive(false);
    Receive({{"BUTTON_QUIT", "Leave"}});
    label.GetObject().SetActive(true);
    EXPECT_EQ(label.GetText(), "Leave");

    const AllocationCounter allocations;
    EXPECT_EQ(StringTable::GetString("BUTTON_QUIT"_text), "Leave");
    EXPECT_EQ(allocations.Count(), 0u);
}

TEST_F(LocalisationTest, TheAnnouncementCanBeHeldBack) {
    Boot();
    int announcements = 0;
    StringTable::StringsTableHandlers().Add(Object::Make("Page"), [&] { ++announcements; });
    StringTable::SetShouldInvokeStringHandlers([] { return false; });
    Receive({});
    Receive({});
    RunFrames(2);
    EXPECT_EQ(announcements, 0);
    // An empty function lifts the hold. The two tables received meanwhile lead to one
    // announcement, not two.
    StringTable::SetShouldInvokeStringHandlers({});
    RunFrames(2);
    EXPECT_EQ(announcements, 1);
}

TEST_F(LocalisationTest, AbbreviationsCutOffAndDropZeros) {
    Boot();
    Receive({{"NUMBER_SEPARATOR", ","},
             {"CULTURE_NUMBER_THOUSANDS", "{0}K"},
             {"CULTURE_NUMBER_MILLIONS", "{0}M"},
             {"CULTURE_NUMBER_BILLIONS", "{0}B"}});
    // Decimals are cut off, so 999'999 stays 999.9K and does not become 1000K, and zeros at the
    // end go. 1150 guards the cut: 1.15 times 100 comes out just below 115 in binary and must not
    // turn into 1.14K. Without decimals the value is rounded instead, 1500 to 2K. Thousands are
    // the smallest unit and billions the largest, so 5e12 becomes 5,000 of them.
    const struct {
        double number;
        int decimals;
        const char* text;
    } cases[] = {{1999, 1, "1.9K"},       {999'999, 1, "999.9K"}, {2e6, 1, "2M"},
                 {1'250'000, 2, "1.25M"}, {1'200'000, 2, "1.2M"}, {1150, 2, "1.15K"},
                 {1500, 0, "2K"},         {500, 1, "0.5K"},       {5e12, 1, "5,000B"}};
    for (const auto& [number, decimals, text] : cases)
        EXPECT_EQ(LanguageUtils::FormatAbbreviated(number, decimals), text);
}

TEST_F(LocalisationTest, ASoundTakesTheEnglishVersionUnlessTheLanguageHasItsOwnPlace) {
    LocalisedAudioClip sound;
    // The override carries an asset name of its own. French keeps "hum", while FrenchCanadian
    // takes "hello" from here.
    const Authored english =
        Authored::Map({Authored::Text("true", "enabled"), Authored::Text("hello", "assetName")}, "englishOverride");
    Loader().Load(sound, Authored::Map({Authored::Text("hum", "assetName"), english}));
    Boot();
    Language::OverrideLanguage(Languages::French);
    EXPECT_EQ(sound.AssetName(), "hum");
    Language::OverrideLanguage(Languages::FrenchCanadian);
    EXPECT_EQ(sound.AssetName(), "hello");
}

TEST(Countries, AreFoundByTheirCodes) {
    // Codes are found in either case, and a code that the table does not list gives None instead
    // of failing.
    for (const auto& [code, country] : {std::pair("af", ISOLocale::AFG),
                                        {"DE", ISOLocale::DEU},
                                        {"CS", ISOLocale::SCG},
                                        {"ZW", ISOLocale::ZWE},
                                        {"RS", ISOLocale::None},
                                        {"--", ISOLocale::None}})
        EXPECT_EQ(QVLanguageState::ISOLocaleFromTwoLetterISOCode(code), country) << code;
    EXPECT_EQ(QVLanguageState::ISOLocaleFromThreeLetterISOCode("deu"), ISOLocale::DEU);
}

}
