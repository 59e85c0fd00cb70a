/*
 * Checks the JSON nodes, their writer and their lenient reader. Most tests encode a tree or decode
 * a text and encode it again, so the expected string shows both what was understood and how it is
 * written. Nodes come from one pool per kind, and the fixture compares the number in use before
 * and after a test, so a node that is not returned makes that test fail. Malformed input, deep
 * nesting, large input and repeated reading have tests of their own.
 */
#include "core/json/JSONSerializer.h"
#include "core/pools/ObjectPool.h"
#include "support/AllocationCounter.h"
#include <gmock/gmock.h>

namespace {

using JSONSerializer::Decode, JSONSerializer::DecodeObject, JSONSerializer::Encode, JSONSerializer::TryDecode;

int NodesInUse() {
    return ObjectPool<JSONBool>::UsedObjectCount() + ObjectPool<JSONLong>::UsedObjectCount() +
           ObjectPool<JSONDouble>::UsedObjectCount() + ObjectPool<JSONString>::UsedObjectCount() +
           ObjectPool<JSONArray>::UsedObjectCount() + ObjectPool<JSONHashtable>::UsedObjectCount() +
           ObjectPool<JSONDictionary>::UsedObjectCount();
}

// Checks after each test that all nodes are back in their pools.
class JSONNodes : public testing::Test {
    void TearDown() override { EXPECT_EQ(NodesInUse(), m_inUseBefore); }
    // Set when the fixture is constructed, before the test body. Nodes held by locals of the body
    // are back by the time TearDown counts again.
    const int m_inUseBefore = NodesInUse();
};

TEST_F(JSONNodes, AnObjectIsWrittenAndReadBackInItsOrder) {
    const auto object = JSONHashtable::Create();
    object->Add("a", "é");
    object->Add("b", INT64_MIN);
    // Rounding to four decimals gives 2.0000, and the trailing zeros are dropped along with the
    // point.
    object->Add("c", 1.99996);
    object->Add("d", 0.05);
    object->Add("e", nullptr);
    // An empty optional text becomes the string "null", unlike nullptr, which becomes a real null.
    object->Add("f", std::optional<std::string>());
    const std::string json = R"({"a":"\u00e9", "b":-9223372036854775808, "c":2, "d":0.05, "e":null, "f":"null"})";
    EXPECT_EQ(Encode(object), json);
    EXPECT_EQ(Encode(object->Clone()), json);
    EXPECT_EQ(Encode(Decode(json)), json);
}

TEST_F(JSONNodes, DoublesHaveAtMostFourDecimals) {
    const std::pair<double, const char*> cases[] = {
        {100, "100"},     {0.5, "0.5"},         {1.23456, "1.2346"},
        {0.00004, "0"},   {-0.00004, "-0"},     {-0.0, "0"},
        {-3.25, "-3.25"}, {10.0005, "10.0005"}, {1e20, "100000000000000000000"},
        {NAN, "null"},    {-INFINITY, "null"},
    };
    // NaN and infinity have no form in JSON and are written as null.
    for (const auto& [value, json] : cases) EXPECT_EQ(Encode(JSONDouble::Create(value)), json);
}

TEST_F(JSONNodes, GettersConvertStrictly) {
    const auto object =
        DecodeObject(R"({"double":3.0, "int":3, "wide":4294967297, "word":" True ", "yes":"yes", "list":[1]})");
    // A number written with a point is a double even when it is whole, and GetInt then returns the
    // fallback. The other way round, an int can be read as a double.
    EXPECT_EQ(object->GetInt("double", -1), -1);
    EXPECT_EQ(object->GetDouble("int"), 3.0);
    EXPECT_EQ(object->GetString("int", "none"), "none");
    // 4294967297 is 2^32 + 1, and the low 32 bits that remain are 1.
    EXPECT_EQ(object->GetInt("wide"), 1);
    // Spaces around the word and its case are ignored, but other words and numbers do not count as
    // a bool.
    EXPECT_EQ(object->TryGetBool("word"), true);
    EXPECT_EQ(object->TryGetBool("yes"), std::nullopt);
    EXPECT_EQ(object->TryGetBool("int"), std::nullopt);
    EXPECT_EQ(object->GetObject("list"), nullptr);
    EXPECT_EQ(object->GetArray("list")->TryGetFloatFromIndex(0), 1.0f);
    EXPECT_EQ(object->GetArray("list")->TryGetIntFromIndex(1), std::nullopt);
}

TEST_F(JSONNodes, AddingAgainKeepsThePlaceAndTheKind) {
    JSONHashtable object;
    object.Add("a", 5);
    object.Add("b", "text");
    object.Add("c", nullptr);
    // The new number replaces the old one in place, so "a" is still written first.
    object.Add("a", UINT32_MAX);
    object.Add("b", std::vector{true, false});
    // A number refuses a text or a list, and a null refuses a number, while the text above could
    // give way to a list.
    EXPECT_ANY_THROW(object.Add("a", "text"));
    EXPECT_ANY_THROW(object.Add("a", JSONArray::Create()));
    EXPECT_ANY_THROW(object.Add("c", 5));
    EXPECT_EQ(Encode(object), R"({"a":4294967295, "b":[true, false], "c":null})");
}

TEST_F(JSONNodes, TheReaderIsLenient) {
    // Commas may be missing or doubled, and text after the root value is ignored. A trailing minus
    // negates, and what cannot be read as a number becomes a string, such as "1-2". A whole number
    // too large for 64 bits also becomes a string, but 1e19 is a double because of its exponent.
    // Unknown escapes vanish, and half of a surrogate pair turns into U+FFFD.
    const std::pair<const char*, const char*> cases[] = {
        {"[1 2]", "[1, 2]"},
        {" [,1,,null,]", "[1, null]"},
        {R"({"a":1 "b" : {}} rest)", R"({"a":1, "b":{}})"},
        {"[truefalse]", "[true, false]"},
        {"null", "null"},
        {"[1e3, 5-, 007, 1500e-2, 0e99, 1.5e2, 2.5-, -.5]", "[1000, -5, 7, 15, 0, 150, -2.5, -0.5]"},
        {"[15e-1, 1-2, -, --1, -1-, 1e19, 1.2.3]", R"([1.5, "1-2", "-", "--1", "-1-", 10000000000000000000, "1.2.3"])"},
        {"[1.0e-400, 1.0e400]", R"([0, "1.0e400"])"},
        {"[9223372036854775807, 9223372036854775808]", R"([9223372036854775807, "9223372036854775808"])"},
        {R"("\b\f\n\r\t\"\\\/\x\é.")", R"("\b\f\n\r\t\"\\/.")"},
        {"\"\t\x7f😀\"", R"("\t\u007f\ud83d\ude00")"},
        {R"("\uD83D\uDE00 \ud83d\u0041 \ude00 \u 41 ")", R"("\ud83d\ude00 \ufffdA \ufffd A")"},
        {R"({"a\u0062":1})", R"({"ab":1})"},
    };
    for (const auto& [text, rewritten] : cases) EXPECT_EQ(Encode(TryDecode(text).value()), rewritten) << text;
    // A lone E9 byte is not valid UTF-8 and is read as a question mark.
    const std::uint8_t bytes[] = {'"', 0xE9, '"'};
    EXPECT_EQ(Encode(Decode(bytes)), R"("?")");
}

TEST_F(JSONNodes, BadTextsFail) {
    const std::string whole = R"({"Player":{"Id":"a\u00e9\\", "Scores":[1, 2.5, true, null]}, "Banned":false})";
    // The outer brace closes with the last character, so any shorter piece is incomplete and must
    // fail.
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_FALSE(TryDecode(whole.substr(0, length))) << length;
    for (const char* text :
         {" ", "}", "[:]", R"({"a" 1})", R"({"a":1, "a":2})", R"("\u12g4")", R"("\u12")", "nul", R"({xab":1})"})
        EXPECT_FALSE(TryDecode(text)) << text;

    // A hundred levels are the limit. The refusal also keeps a long run of brackets from
    // exhausting the stack.
    EXPECT_TRUE(TryDecode(std::string(100, '[') + std::string(100, ']')));
    EXPECT_FALSE(TryDecode(std::string(101, '[') + std::string(101, ']')));
    EXPECT_FALSE(TryDecode(std::string(100'000, '[')));
    EXPECT_FALSE(DecodeObject("[]"));
    // The position counts from zero: the question mark is the fifth byte.
    EXPECT_THAT(TryDecode("[1, ?]").error(), testing::HasSubstr("byte 4"));
}

TEST_F(JSONNodes, AMegabyteOfEmptyObjectsTakesNoLongerThanAnother) {
    std::string json = R"({"a":[)";
    while (json.size() < 1'000'000) json += "{},";
    // Measures processor time, so waiting for other programs hardly counts. The wide limit is
    // there to catch time that grows with the square of the length.
    const std::clock_t start = std::clock();
    EXPECT_TRUE(TryDecode(json + "]}"));
    EXPECT_LT(std::clock() - start, 2 * CLOCKS_PER_SEC);
}

TEST_F(JSONNodes, TheMarkerPairMakesADictionaryAndIsItsFirstEntry) {
    const std::string json = R"({"TokenDictionaryKey":"TokenDictionaryValue", 1:"a", "k":null, "k":[2]})";
    const auto dictionary = Decode(json).As<JSONDictionary>();
    // The marker pair counts as an entry. Keys may be numbers or null here, and "k" may occur
    // twice, which a plain object refuses.
    EXPECT_EQ(dictionary->Count(), 4);
    EXPECT_EQ(Encode(dictionary->Clone()), json);
    dictionary->Add(dictionary->begin()->first, "b");
    EXPECT_EQ(dictionary->GetString(dictionary->begin()->first), "b");

    // With another value, or in a later place, the marker is an ordinary entry and the result
    // stays a plain object.
    EXPECT_TRUE(DecodeObject(R"({"TokenDictionaryKey":"other"})"));
    EXPECT_TRUE(DecodeObject(R"({"a":1, "TokenDictionaryKey":"TokenDictionaryValue"})"));
    EXPECT_FALSE(Decode(R"({"TokenDictionaryKey":"TokenDictionaryValue", null:1})"));
}

TEST_F(JSONNodes, ReadingAReplyAgainAllocatesNothing) {
    std::string json = "{";
    // Texts of 0 to 49 letters and numbers of 0 to 8 digits vary the sizes, and the escaped line
    // break makes the reader decode each text.
    for (int i = 0; i < 2000; ++i)
        json += fmt::format(R"("a rather long key {}":{{"text":"{}\n", "list":[{}]}},)", i, std::string(i % 50, 'x'),
                            std::string(i % 9, '1'));
    json += "}";
    // The result is dropped at once, so its nodes return to the pools and the second reading can
    // take them from there.
    ASSERT_TRUE(Decode(json));
    const AllocationCounter allocations;
    EXPECT_EQ(DecodeObject(json)->Count(), 2000);
    EXPECT_EQ(allocations.Count(), 0u);
}

}
