/*
 * Checks the writing and reading of described structs as JSON. The structs here have inheritance,
 * nesting, lists, an optional and an enumeration, and most defaults are not zero, so that a field
 * left alone can be told from one that was read as empty. Values go out and come back through
 * DeepCopy, while hand-written texts show what happens to fields of the wrong kind and to broken
 * input.
 */
#include "core/json/JSONRecord.h"
#include "engine/text/Date.h"
#include <gmock/gmock.h>

namespace {

ENUMERATION(Rank, Low, High = 5)

struct Phases {
    std::vector<int> m_completedPhase{9};
    bool operator==(const Phases&) const = default;
    DESCRIBE(Phases, void, m_completedPhase)
};

struct Profile : Phases {
    bool flag = true;
    std::uint8_t small = 3;
    std::uint32_t crc = 0;
    Rank rank = Rank::High;
    float share = 0.1f;
    double exact = 0;
    std::string name = "x";
    Vector3 place;
    std::array<int, 2> pair{1, 2};
    std::optional<Phases> spare;
    std::vector<Phases> history;
    DateTime when;
    std::vector<Ref<Object>> objects;

    bool operator==(const Profile&) const = default;
    // Fields are written in this order, after those of the base.
    DESCRIBE(Profile, Phases, flag, small, crc, rank, share, exact, name, place, pair, spare, history, when, objects)
};

struct Dated {
    // The date itself is not described, so it survives only through the text: this hook fills it
    // before writing, and the other parses it afterwards.
    void OnBeforeWriting() { text = ToText(date, DateForms::dayFirst); }
    void OnAfterReading() { date = ParseDate(text, DateForms::dayFirst).value_or(DateTime()); }

    DateTime date;
    std::string text;
    DESCRIBE(Dated, void, text)
};

TEST(JSONRecords, AllFieldsAreWrittenOnOneLineButDatesAndReferences) {
    EXPECT_EQ(JSONRecord::Write(Phases{{0, 0, 0, 1, 0}}), R"({"m_completedPhase":[0,0,0,1,0]})");
    Profile profile;
    profile.name = "a\nb";
    // The date and the object references do not appear, and the enumeration is written as its
    // number, 5.
    EXPECT_EQ(JSONRecord::Write(profile),
              R"({"m_completedPhase":[9],"flag":true,"small":3,"crc":0,"rank":5,"share":0.1,"exact":0,"name":"a\nb",)"
              R"("place":{"x":0,"y":0,"z":0},"pair":[1,2],"spare":null,"history":[]})");
}

TEST(JSONRecords, TheIndentedFormKeepsEmptyListsOnTheirLine) {
    EXPECT_EQ(JSONRecord::Write(Phases{{1, 2}}, JSONRecord::Layout::Indented),
              "{\n    \"m_completedPhase\": [\n        1,\n        2\n    ]\n}");
    EXPECT_EQ(JSONRecord::Write(Phases{{}}, JSONRecord::Layout::Indented), "{\n    \"m_completedPhase\": []\n}");
}

TEST(JSONRecords, ExtremeValuesComeBackEqual) {
    Profile profile;
    profile.crc = UINT32_MAX;
    profile.name = "é😀\"";
    profile.spare = Phases{{}};
    profile.history = {{{1}}, {{2, 3}}};
    // The numbers include the ends of the float range. The division by 3.0 gives a double with
    // more digits than a float could hold, so too short a text would show up as a difference.
    for (const float number : {1e-5f, 1e20f, 16777216.0f, largestFloat, smallestFloat, -0.3f}) {
        profile.share = profile.place.y = number;
        profile.exact = number / 3.0;
        EXPECT_EQ(JSONRecord::DeepCopy(profile), profile) << JSONRecord::Write(profile);
    }
}

TEST(JSONRecords, AValueOfTheWrongKindCountsAsMissing) {
    // Kind alone is not enough: 256 does not fit the 8-bit field, -1 does not fit the unsigned
    // one, and three items do not fit an array of two. Such fields keep their defaults without
    // making the whole read fail.
    const char* json = R"({"unknown":1, "m_completedPhase":{}, "flag":"false", "small":256, "crc":-1, "rank":"Low",
        "share":"1", "name":null, "place":[1], "pair":[1,2,3], "spare":4, "when":5, "objects":[1]})";
    EXPECT_EQ(JSONRecord::Read<Profile>(json).value(), Profile());
}

TEST(JSONRecords, AMalformedTextChangesNothing) {
    // In the last text the list is complete before the break, yet it must not reach the struct.
    for (const char* json : {"", "null", "[1]", R"({"m_completedPhase":[1], )"}) {
        Phases phases;
        EXPECT_FALSE(JSONRecord::ReadInto(phases, json)) << json;
        EXPECT_EQ(phases, Phases());
    }
}

TEST(JSONRecords, HooksKeepTextTwins) {
    // The text is still empty here, so an equal date in the copy shows that both hooks ran.
    const Dated dated{*DateTime::FromParts(2024, 3, 5)};
    EXPECT_EQ(JSONRecord::DeepCopy(dated).date, dated.date);
}

}
