/*
 * Tests the building of translated texts and of tuning data, above all the mistakes that are told
 * to the author of the content. The fixture's Build writes the sources to one temporary folder and
 * has the package built in another. The first test then also decodes the language file made for
 * Arabic, to show that the good texts survive the faulty ones around them. The second looks at
 * mistakes alone.
 */
#include "common/localisation/LocalisationMessages.h"
#include "common/messages/MessageCodec.h"
#include "content/Builder.h"
#include "engine/io/Files.h"
#include "support/TemporaryFolder.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ContainsRegex, testing::ElementsAre, testing::FieldsAre, testing::UnorderedElementsAre;

namespace {

class TextRecipesTest : public testing::Test {
protected:
    std::vector<std::string> Build(std::map<std::string, std::string> files) {
        // With emplace, a test that passes its own bundles or settings keeps them; these are
        // defaults.
        files.emplace("bundles.yaml", "package: [.]");
        files.emplace("settings.yaml", "{}");
        for (const auto& [path, text] : files) Files::Write(m_content.Path() + "/" + path, text).value();
        return content::Build(m_content.Path(), Package());
    }
    std::string Package() const { return m_built.Path() + "/package"; }

    TemporaryFolder m_content, m_built;
};

TEST_F(TextRecipesTest, MistakesInTextsAreToldAndCostNoOtherText) {
    // Arabic is not in the complete list, so its lack of DAYS and QUIT is no mistake, whereas the
    // missing Chinese QUIT is one, told at the line of the English text. The single line with QIUT
    // causes three mistakes. The order in which they are told does not matter here.
    EXPECT_THAT(Build({
                    {"texts/texts.yaml", "texts: { complete: [EnglishUS, ChineseSimplified], rightToLeft: [Arabic] }"},
                    {"texts/_ids.txt", "# ids\nPLAY\nDAYS\nQUIT\n"},
                    {"texts/_EnglishUS.txt", "PLAY = Play\nDAYS = \" {1}\\n{0} \"\nQUIT = Quit\nPLAY = Again\n"},
                    {"texts/_ChineseSimplified.txt", "PLAY = 玩\nDAYS = {0}天\nnonsense\n"},
                    {"texts/_Arabic.txt", "PLAY = العب\nQIUT = {\n"},
                    {"label.yaml", "components:\n- LocalisedUIString: { identifier: PLAYY }"},
                }),
                UnorderedElementsAre(
                    ContainsRegex("^label.yaml:2: .*PLAYY"),
                    ContainsRegex("_EnglishUS.txt:3: QUIT is missing in .*Chinese"),
                    ContainsRegex("_EnglishUS.txt:4: PLAY has a text already"),
                    ContainsRegex("_ChineseSimplified.txt:2: DAYS has other placeholders"),
                    ContainsRegex("_ChineseSimplified.txt:3: "), ContainsRegex("_Arabic.txt:2: QIUT is not listed"),
                    ContainsRegex("_Arabic.txt:2: braces"), ContainsRegex("_Arabic.txt:2: QIUT is missing")));

    const std::string bytes = Files::Read(Package() + "/Language Strings/Arabic.bytes").value();
    const auto arabic = MessageCodec::Decode<ClientDataAPI::LocalisationDefinitions>(bytes).value();
    using testing::Optional;
    // Arabic has its own text just for PLAY; the other two are filled in from English. The quotes
    // in the source keep the outer spaces of DAYS, and its \n becomes a line break. The last field
    // is the number of placeholders.
    EXPECT_THAT(*arabic.stringTable->strings, UnorderedElementsAre(Optional(FieldsAre("PLAY", "العب", 0)),
                                                                   Optional(FieldsAre("DAYS", " {1}\n{0} ", 2)),
                                                                   Optional(FieldsAre("QUIT", "Quit", 0))));
    // The language file for Arabic lists the other languages as well, and the last field is true
    // for the one in rightToLeft.
    EXPECT_THAT(*arabic.supportedLanguages,
                UnorderedElementsAre(
                    Optional(FieldsAre(Languages::EnglishUS, "LANGUAGE_ENGLISH_US"_text, false)),
                    Optional(FieldsAre(Languages::ChineseSimplified, "LANGUAGE_CHINESE_SIMPLIFIED"_text, false)),
                    Optional(FieldsAre(Languages::Arabic, "LANGUAGE_ARABIC"_text, true))));
}

TEST_F(TextRecipesTest, MistakesInTheTuningAreToldWithTheirLines) {
    EXPECT_THAT(Build({{"tuning.yaml", R"(configuration:
  payloadIdentifier: test
  entries:
  - GameDataBoses: {}
  - GameDataNewsfeed: { enabeld: true }
  - GameDataZone: { uniqueId: Moon, animalFriendsFromGrizmeks: [] }
  - GameDataTumblink: { maximumAge: 13 }
  - GameDataFreeRingsAd: { ringsAwarded: many }
  - GameDataCharacters: { defaultRaritySettings: [], characters: [{ uniqueId: A, powerUpLimits: [] }] }
)"}}),
                ElementsAre(ContainsRegex("yaml:4: .*GameDataBosses"), ContainsRegex("yaml:5: .*enabled"),
                            ContainsRegex("yaml:6: .*Moon"), ContainsRegex("yaml:7: .*needs the field url"),
                            ContainsRegex("yaml:8: "), ContainsRegex("yaml:9: .*rarity")));
}

}
