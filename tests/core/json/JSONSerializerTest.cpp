/*
 * Pins down the exact text the JSON encoder writes and what the decoder makes of good, partial and
 * wrong input. Records list their members with DESCRIBE, and the expected strings follow the order
 * of the fields there. The prize types are registered as well, because JSON text names them. The
 * tests for map and pointer members declare the member's type first, without which the map is
 * refused with an exception.
 */
#include "core/json/JSONSerializer.h"
#include "core/json/JSONFieldForm.h"
#include "support/CoreTest.h"

namespace {

using JSONSerializer::Decode, JSONSerializer::Encode;
using testing::ElementsAre, testing::HasSubstr;

ENUMERATION(Weather, Sun, Rain, Snow)
FLAG_ENUMERATION(Lanes, Left = 1, Right = 2)

struct Report {
    // A method named in DESCRIBE is written too, but after the fields: a count of 7 puts
    // "Totals":[7, 14] at the end although Totals is listed first.
    std::vector<int> Totals() const { return {count, count * 2}; }

    int count = 7;
    Weather weather = Weather::Rain;
    std::optional<std::string> note;
    std::vector<float> times;
    DateTime when;
    JSONTree<> extra;
    DESCRIBE(Report, void, Totals, count, weather, note, times, when, extra)
};

struct Forecast {
    Report report;
    Vector2 place;
    DESCRIBE(Forecast, void, report, place)
};

}

namespace JSONSerializerTest {

struct Prize : Tracked {
    int amount = 0;
    DESCRIBE(Prize, void, amount)
};
struct CardPrize : Prize {
    std::string card;
    DESCRIBE(CardPrize, Prize, card)
};
REGISTER_TYPE(Prize);
REGISTER_TYPE(CardPrize);

struct Chest {
    std::vector<std::shared_ptr<Prize>> prizes;
    DESCRIBE(Chest, void, prizes)
};

struct Tally {
    std::map<std::string, float> shares;
    DESCRIBE(Tally, void, shares)
};

using JSONValues = CoreTest;

TEST_F(JSONValues, ValuesOfEveryKindAreWritten) {
    EXPECT_EQ(Encode(nullptr), "null");
    EXPECT_EQ(Encode(std::vector<std::optional<int>>{{}, 2}), "[null, 2]");
    EXPECT_EQ(Encode(std::vector{0.1f, 1e20f, infinity}), "[0.1, 1E+20, null]");
    // Left | Right is 3 and is written as both names; 8 matches no flag, so its number is written
    // as a string.
    EXPECT_EQ(Encode(std::vector{Lanes::Left | Lanes::Right, Lanes(8)}), R"(["Left, Right", "8"])");
    EXPECT_EQ(Encode(Vector2(1, 2.5f)), R"({"x":1, "y":2.5})");
    // Entries keep their insertion order behind the marker pair, and SkipNull drops key 3 with its
    // empty value.
    EXPECT_EQ(Encode(OrderedMap<int, std::optional<std::string>>{{2, "b"}, {3, {}}, {1, "a"}}, EncodeOptions::SkipNull),
              R"({"TokenDictionaryKey":"TokenDictionaryValue", 2:"b", 1:"a"})");

    const Report report{.times = {1.5f}, .when = DateTime::UnixEpoch()};
    EXPECT_EQ(Encode(report), R"({"count":7, "weather":"Rain", "note":null, "times":[1.5], )"
                              R"("when":"1970-01-01T00:00:00.0000000Z", "extra":null, "Totals":[7, 14]})");
    EXPECT_THAT(Encode(report, EncodeOptions::SkipNull), testing::Not(HasSubstr("null")));
}

TEST_F(JSONValues, ARecordKeepsNoNodeOfTheReleasedTree) {
    const auto report = Decode<Report>(
        R"({"note":"hi", "times":[1, 2.5], "when":"1970-01-01T00:00:00.0000000Z", "extra":{"a":[1]}, "other":0})");
    // A second decode gives the decoder a chance to reuse nodes of the first tree; extra must
    // still hold its own values afterwards.
    const JSONTree<> next = Decode(R"({"x":{"y":[9]}})");
    EXPECT_EQ(Encode(report->extra), R"({"a":[1]})");
    EXPECT_EQ(report->count, 7);
    EXPECT_EQ(report->note, "hi");
    EXPECT_THAT(report->times, ElementsAre(1, 2.5));
    EXPECT_EQ(report->when, DateTime::UnixEpoch());
}

TEST_F(JSONValues, ANestedRecordIsANewOne) {
    Forecast forecast;
    forecast.report.count = 9;
    forecast.place = {1, 2};
    // The nested record is built afresh, so the 9 set above gives way to the default 7. The two
    // names combine to 1 | 2 = 3, and null resets place instead of leaving {1, 2}.
    ASSERT_TRUE(Decode(forecast, R"({"report":{"weather":"Rain, Snow"}, "place":null})"));
    EXPECT_EQ(forecast.report.count, 7);
    EXPECT_EQ(int(forecast.report.weather), 3);
    EXPECT_EQ(forecast.place, Vector2());
}

TEST_F(JSONValues, WhatDoesNotConvertIsLoggedAndBecomesZero) {
    const ExpectedErrors errors;
    Report report;
    // A member that does not convert does not fail the decode: count drops to 0 rather than
    // keeping 7, and "rain" does not match Rain, which leaves Sun, the zero value.
    EXPECT_TRUE(Decode(report, R"({"count":"many", "weather":"rain"})"));
    EXPECT_EQ(report.count, 0);
    EXPECT_EQ(report.weather, Weather::Sun);
    EXPECT_FALSE(Decode<Report>("{"));
    EXPECT_FALSE(Decode<JSONHashtable>("[]"));
    // In order: one error for each bad member, two for the truncated object, one for the array
    // that is no object.
    EXPECT_THAT(errors.Texts(),
                ElementsAre(HasSubstr("Couldn't read JSON"), HasSubstr("'rain'"), HasSubstr("Couldn't read JSON"),
                            HasSubstr("Failed to decode json: {"), HasSubstr("Failed to decode json: []")));
}

TEST_F(JSONValues, MapsComeBackWithoutTheirMarker) {
    using Texts = std::map<std::string, std::string>;
    const Texts texts{{"a", "x"}, {"b", "y"}};
    EXPECT_EQ(Decode<Texts>(Encode(texts)), texts);
    using Days = std::map<int, Weather>;
    // The marker pair is not taken for an entry, and "no" is left out because it is no int key.
    EXPECT_EQ(Decode<Days>(R"({"TokenDictionaryKey":"TokenDictionaryValue", "no":"Sun", 1:"Rain"})"),
              (Days{{1, Weather::Rain}}));

    const auto lists =
        Quovell::JSONPopulator::JsonToDictionary<std::vector<int>>(*Decode<JSONHashtable>(R"({"a":[1], "b":2})"));
    EXPECT_EQ(lists.at("a"), std::vector{1});
    EXPECT_EQ(lists.at("b"), std::nullopt);
}

TEST_F(JSONValues, AMapInARecordComesBackOrIsRefusedAloud) {
    const Tally tally{{{"dust", 1e-5f}}};
    // This must come before Declare, after which the same call succeeds.
    EXPECT_THROW(Encode(tally), std::logic_error);
    Quovell::JSONFieldForm::Declare<decltype(tally.shares)>();
    EXPECT_EQ(Decode<Tally>(Encode(tally)).value().shares, tally.shares);
}

TEST_F(JSONValues, TypeOfChoosesASubclassAndNothingElse) {
    Quovell::JSONFieldForm::Declare<std::shared_ptr<Prize>>();
    // QVCore is no Prize, so the second element becomes a plain Prize with amount 0; null stays an
    // empty pointer.
    const auto chest =
        Decode<Chest>(R"({"prizes":[{"typeOf":"CardPrize", "amount":2, "card":"ace"}, {"typeOf":"QVCore"}, null]})");
    EXPECT_EQ(Encode(chest), R"({"prizes":[{"amount":2, "card":"ace"}, {"amount":0}, null]})");
}

}
