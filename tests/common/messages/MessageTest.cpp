/*
 * Checks how messages are turned into bytes and JSON and back. Each message type carries a table
 * of its fields, and the codec and the JSON functions both work from that table, so most tests
 * here feed them a message or raw input and compare the result. The bytes are written out as
 * hexadecimal text because they must match those of the server exactly. Further tests cover the
 * limits on nesting and list length, copying into game objects, the buffer's bounds and the names
 * of enum values.
 */
#include "common/localisation/LocalisationMessages.h"
#include "common/messages/EnumExtentions.h"
#include "common/messages/ErrorTypes.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageJson.h"
#include "common/messages/MessageType.h"
#include "common/messages/NetworkBuffer.h"
#include "common/messages/NetworkMessageUtils.h"
#include "common/messages/schema/CharacterMessages.h"
#include "common/messages/schema/EconomyMessages.h"
#include "common/messages/schema/FeatureMessages.h"
#include "common/messages/schema/GameDataMessages.h"
#include "common/messages/schema/ZoneMessages.h"
#include "core/json/JSONSerializer.h"
#include "support/CoreTest.h"
#include "support/Hex.h"

using namespace GameServerAPI;
using namespace ClientDataAPI;
using MessageCodec::Decode, MessageCodec::Encode;
using testing::ElementsAre, testing::HasSubstr;

// Has a message with kinds of fields that the real configuration messages don't have.
namespace TestAPI {

// The members are in a different order from the table below, and it is the table that decides how
// they are written.
struct Probe {
    int offset = 0;
    std::optional<std::string> device;
    std::int64_t version = 0;
    OptionalList<float> weights;
    bool hidden = false;
    static const MessageType s_type;
};

using enum MessageField::Rule;
// Binary output goes by ascending tag, JSON by the order of these rows. Version has no tag and so
// leaves no bytes, while Hidden does not appear in JSON. The reserved tag 1 is accepted and
// skipped when read. Because of refusesLaterTags, tag 5 is an error here, whereas other types stop
// at an unknown later tag and keep what they have read.
const MessageType Probe::s_type(1,
                                MessageFields<Probe>{
                                    {MessageField::jsonOnly, "Version", &Probe::version, required},
                                    {2, "Device", &Probe::device},
                                    {0, "Offset", &Probe::offset, zigZag},
                                    MessageField::Reserved(1),
                                    {3, "Weights", &Probe::weights},
                                    {4, "Hidden", &Probe::hidden, binaryOnly},
                                },
                                MessageType::refusesLaterTags);

}
using TestAPI::Probe;

namespace {

// Gives a list that is present but has no elements. Writing {} for an optional list would leave it
// absent, and then neither its tag nor its count would be written.
template <class T> std::vector<T> Empty() { return {}; }
using Entries = std::vector<std::optional<GameDataEntry>>;

// The parsed object is dereferenced without a check, so the text must be a JSON object that
// parses. Only the step from object to message may fail.
template <class Message> Result<Message> FromJson(std::string_view json) {
    return MessageJson::DecodeJson<Message>(*Quovell::JSONSerializer::DecodeObject(json));
}

TEST(Messages, SpeakTheBytesOfTheServer) {
    // A field is its tag followed by its value, and fields with a zero value are left out, even
    // -0.0f. A true flag is the tag alone. Integers take seven bits per byte, lowest first, so 128
    // is 80 01, and a negative int takes five bytes. A string is preceded by its length plus one:
    // "abc" gives 04 61 62 63 and an empty string gives 01.
    const struct {
        AnyMessage message;
        // In the second case 0F is the size of the first entry plus one, for 14 bytes, and the 00
        // after those bytes is the absent second entry. The size of a message inside an entry is
        // written without the extra one. Probe's offset is zigzag coded: -65 becomes 2 * 65 - 1 =
        // 129, which is 81 01.
        const char* hex;
    } cases[] = {
        {GameData{.entries = Entries(), .payloadIdentifier = "abc"}, "00 00 02 04 61 62 63"},
        {GameData{Entries{GameDataEntry{GameDataBosses::s_type.Id(), GameDataBosses{.vorzoEnabled = true}}, {}}, -1,
                  ""},
         "00 02 0F 00 D7 85 B5 F5 0A 01 D7 85 B5 F5 0A 01 01 00 01 FF FF FF FF 0F 02 01"},
        {GameDataCharacter{.uniqueId = "abc", .powerUpLimits = Empty<std::optional<GameDataCharacterPowerUpLimits>>()},
         "00 04 61 62 63 02 00"},
        {GameDataCharacterPowerUpLimits{.maxLevel = 3}, "01 03"},
        {GameDataPowerUpLevel{.costRewardedVideo = true}, "00"},
        {GameDataPowerUpLevel{.costKorvex = 127,
                              .costGoldRings = 128,
                              .costCharacterCards = 16384,
                              .rewardXP = INT32_MAX,
                              .durationSeconds = 1},
         "01 7F 02 80 01 03 80 80 01 04 FF FF FF FF 07 07 00 00 80 3F"},
        {GameDataOneOffPromo{.identifier = "", .startDate = -1}, "00 01 01 FF FF FF FF FF FF FF FF FF 01"},
        {GameDataOfferwall{.rewardCurrency = ""}, "01 01"},
        {GameDataStoreSection{.enabled = true}, "01"},
        {GameDataBosses{true, true, true, true, true}, "00 01 02 03 04"},
        {GameDataZone{.enabled = true, .animalFriendsFromGrizmeks = Empty<std::optional<GameDataZoneAnimalFriend>>()},
         "01 02 00"},
        {GameDataZoneAnimalFriend{.awardChance = -0.0f}, ""},
        {GameDataRateMeDialog{.minRunsToday = -1}, "07 FF FF FF FF 0F"},
        {ConditionalHandlerData{"abc", std::vector{ConditionalHandlerOptions::KillSwitch}, ConditionalKillSwitch{true}},
         "00 04 61 62 63 01 01 90 F6 D0 DA 0D 02 01 00"},
        {ConditionalHandlerData{"", Empty<ConditionalHandlerOptions>(), ConditionalKillSwitch()}, "00 01 01 00 02 00"},
        {ConditionalBinaryStateSequence{std::vector<std::uint8_t>{true, false}, true, true}, "00 02 01 00 01 02"},
        {GameDataRevive{1, 5, 0, 0, ConditionalHandlerData{"", Empty<ConditionalHandlerOptions>()}, false,
                        ConditionalHandlerData{"", Empty<ConditionalHandlerOptions>()}, false, std::vector{300}},
         "00 01 04 04 00 01 01 00 06 04 00 01 01 00 08 01 AC 02"},
        {LocalisedString{"NONE", ""}, "01 05 4E 4F 4E 45 02 01"},
        {SupportedLanguage{.isRTL = true}, "02"},
        {Probe{.offset = -65, .device = "a", .version = 7}, "00 81 01 02 02 61"},
    };
    for (const auto& [message, hex] : cases) {
        const MessageType& type = *message.GetType();
        SCOPED_TRACE(fmt::format("{}: {}", type.Name(), hex));
        EXPECT_EQ(Encode(type, message.Data()).value(), FromHex(hex));
        // Decoding is checked by encoding again, so a field that was lost or changed on the way
        // shows up as different bytes.
        EXPECT_EQ(Encode(type, Decode(type, FromHex(hex)).value().Data()).value(), FromHex(hex));
    }
}

TEST(Messages, DecodingTakesWhatANewerServerSendsAndRefusesDamage) {
    const struct {
        const MessageType& type;
        const char* hex;
        // Repeating a tag is allowed, but going back to a lower one is not. Values that end too
        // early are refused, such as the list that announces two floats and holds one. The bytes
        // 80 80 80 80 08 are the smallest int, from which the extra one of a length could not be
        // subtracted without overflow.
        bool decodes;
    } cases[] = {
        {GameDataBosses::s_type, "00 00", true},
        {GameDataBosses::s_type, "01 05 FF", true}, // ignores everything from the unknown tag 05 on
        {GameDataBosses::s_type, "02 01", false},
        {GameDataBosses::s_type, "FF FF FF FF 0F", false},
        {GameDataResourceConstraint::s_type, "02", false},
        {LocalisedString::s_type, "00", false},
        {Probe::s_type, "01 04", true},
        {Probe::s_type, "05", false},
        {Probe::s_type, "03 02 00 00 80 3F", false},
        {GameDataPowerUpLevel::s_type, "01 80", false},
        {GameDataEntry::s_type, "01 05 F9 FF FF FF 0F", false}, // a length of -7
        {GameDataEntry::s_type, "01 05 FF FF FF FF 07", false},
        {GameData::s_type, "00 80 A8 D6 B9 07", false}, // a list of two billion entries
        {GameData::s_type, "00 01 80 80 80 80 08", false},
        {GameData::s_type, "02 80 80 80 80 08", false},
    };
    for (const auto& [type, hex, decodes] : cases) EXPECT_EQ(Decode(type, FromHex(hex)).has_value(), decodes) << hex;

    EXPECT_EQ(Decode<GameDataRevive>(FromHex("01 05"))->baseReviveCostKorvex, 5);
    // The ten bytes are -1 as a 64-bit number. An int field takes it as -1 instead of refusing it.
    EXPECT_EQ(Decode<GameDataRevive>(FromHex("00 FF FF FF FF FF FF FF FF FF 01"))->maxVideoRevivesPerRun, -1);
    // FF is not valid UTF-8 and is replaced by U+FFFD, so one bad byte does not cost the whole
    // message.
    EXPECT_EQ(Decode<LocalisedString>(FromHex("01 03 61 FF 02 00"))->id, "a\uFFFD");

    // No message type has the id 5. Its size of 2 lets the decoder step over AA BB, leave the
    // instance empty and still read the payload identifier that follows.
    const GameData unknown = Decode<GameData>(FromHex("00 01 06 01 05 02 AA BB 02 02 78")).value();
    EXPECT_FALSE(unknown.entries->at(0)->messageInstance);
    EXPECT_EQ(unknown.payloadIdentifier, "x");
}

TEST(Messages, NestingHasALimit) {
    // Counts the innermost newsfeed as a level: nested(3) is an entry in an entry that holds a
    // newsfeed. It needs at least 2 levels, because the outermost message is encoded as a
    // GameDataEntry.
    const auto nested = [](int levels) {
        AnyMessage message = GameDataNewsfeed();
        while (--levels > 0) message = GameDataEntry{0, message};
        return Encode(GameDataEntry::s_type, message.Data()).value();
    };
    EXPECT_TRUE(Decode<GameDataEntry>(nested(100)));
    EXPECT_FALSE(Decode<GameDataEntry>(nested(101)));
}

TEST(Messages, AListInJsonHasALimit) {
    std::string json = R"({"Entries":[)";
    // The loop leaves a comma after the last element. The reader accepts it and does not count
    // another element, hence 10001 in the error.
    for (int i = 0; i < 10'001; ++i) json += "{},";
    const auto read = MessageJson::DecodeJson<GameData>(*JSONSerializer::DecodeObject(json + "]}"));
    EXPECT_THAT(read.error(), HasSubstr("10001 elements"));
}

TEST(Messages, OneThatLacksARequiredFieldIsNotWritten) {
    // The missing Url belongs to the message inside the entry, so a gap deep down must stop the
    // whole message from being written.
    const GameData data{Entries{GameDataEntry{0, GameDataTumblink()}}, 0, "id"};
    EXPECT_THAT(Encode(data).error(), HasSubstr("Url"));
    // Here the required list itself is absent, which is not the same as empty.
    EXPECT_FALSE(MessageJson::EncodeJson(GameData()));
}

TEST(Messages, IdsAreTheHashesOfTheirNames) {
    // The ids of these types do not follow the rule; that of Probe is simply 1.
    const std::set<std::string_view> exceptions{"GameDataMunchor", "GameDataTumblink", "Probe"};
    for (const MessageType* type : MessageType::All()) {
        std::uint32_t hash = 0;
        // The unsigned type makes the overflow wrap around, as the ids require. For a name "AB"
        // the hash would be 65 * 31 + 66 = 2081.
        for (const char letter : type->Name()) hash = hash * 31 + letter;
        if (!exceptions.contains(type->Name())) EXPECT_EQ(type->Id(), int(hash)) << type->Name();
    }
    EXPECT_EQ(MessageType::Find(-977011356), &GameDataMunchor::s_type);
    // Having an id is not enough to be found by it.
    EXPECT_EQ(MessageType::Find(LocalisedString::s_type.Id()), nullptr);
}

TEST(Messages, JsonIsWrittenInTheOrderOfTheTable) {
    const auto json = [](const auto& message) {
        return Quovell::JSONSerializer::Encode(MessageJson::EncodeJson(message).value());
    };
    // Version is required and therefore written even when it is 0, while the other fields at their
    // defaults are left out.
    EXPECT_EQ(json(Probe()), R"({"Version":0})");
    // Zigzag coding concerns only the bytes, so JSON shows -2 as it is.
    EXPECT_EQ(json(Probe{.offset = -2, .device = "a", .hidden = true}), R"({"Version":0, "Device":"a", "Offset":-2})");
}

TEST(Messages, JsonMayLeaveOutNestedRecords) {
    const auto set = FromJson<ConditionalHandlerData>(R"({"UniqueId":"a","SelectedOptions":[1230006612],"KillSwitch":5,
        "Runs":{"MinRunCount":3},"BinaryStateSequence":{"BinaryStates":[true,false]}})")
                         .value();
    EXPECT_THAT(*set.selectedOptions, ElementsAre(ConditionalHandlerOptions::Runs));
    EXPECT_EQ(set.runs->minRunCount, 3);
    EXPECT_THAT(*set.binaryStateSequence->binaryStates, ElementsAre(1, 0));
    // KillSwitch was the number 5 instead of an object. It counts as absent and does not make the
    // message fail.
    EXPECT_FALSE(set.killSwitch || set.sessionCounter);

    // Text in a list of floats becomes 0, whereas the next two lists, of enum values and of flags,
    // refuse elements of the wrong kind.
    EXPECT_THAT(*FromJson<Probe>(R"({"Weights":[1,2.5,"x"]})")->weights, ElementsAre(1, 2.5f, 0));
    EXPECT_FALSE(FromJson<ConditionalHandlerData>(R"({"SelectedOptions":["x"]})"));
    EXPECT_FALSE(FromJson<ConditionalHandlerData>(R"({"BinaryStateSequence":{"BinaryStates":[1]}})"));
    // An unknown id is an error in JSON, unlike in the bytes, where the instance is skipped.
    EXPECT_FALSE(FromJson<GameDataEntry>(R"({"MessageInstanceId":5,"MessageInstance":{}})"));
    // MessageInstanceId selects the type by which MessageInstance is read, here ConditionalRuns.
    const auto entry =
        FromJson<GameDataEntry>(R"({"MessageInstanceId":-174215474,"MessageInstance":{"MinRunCount":2}})").value();
    ASSERT_TRUE(entry.messageInstance.As<ConditionalRuns>());
    EXPECT_EQ(entry.messageInstance.As<ConditionalRuns>()->minRunCount, 2);
}

// Stands for a game object that is filled from ConditionalHandlerData. Its members differ from the
// message in spelling and type, such as m_uniqueID for uniqueId, int for the enum and double for
// the count, so the copier has to match names loosely and convert values.
struct Conditions {
    struct Counter {
        double maxEvaluationCount = 0;
        DESCRIBE(Counter, void, maxEvaluationCount)
    };
    std::string m_uniqueID = "old";
    std::optional<std::vector<int>> selectedOptions;
    std::optional<Counter> sessionCounter;
    DESCRIBE(Conditions, void, m_uniqueID, selectedOptions, sessionCounter)
};

TEST(Messages, TheCopierKeepsAbsentAndEmptyApart) {
    Conditions conditions;
    NetworkMessageUtils::CopyNetworkDataToObjectInstance(
        conditions, ConditionalHandlerData{.selectedOptions = Empty<ConditionalHandlerOptions>(),
                                           .sessionCounter = ConditionalSessionCounter{4}});
    // The message sets no id, yet the old text must not survive the copy.
    EXPECT_EQ(conditions.m_uniqueID, "");
    EXPECT_EQ(conditions.selectedOptions, Empty<int>());
    EXPECT_EQ(conditions.sessionCounter->maxEvaluationCount, 4);

    // Copying onto the same object shows that absent fields also clear what the previous message
    // had set.
    NetworkMessageUtils::CopyNetworkDataToObjectInstance(conditions, ConditionalHandlerData());
    EXPECT_FALSE(conditions.selectedOptions || conditions.sessionCounter);
}

TEST(Messages, ABufferStaysInsideItsBytes) {
    std::string bytes = "abcdef";
    // Covers only "cde". The string takes two of these bytes, its length plus one and the letter,
    // so the two bytes "yz" no longer fit. They are refused as a whole, which leaves the "e" in
    // place.
    NetworkBuffer part = NetworkBuffer::ForWriting(bytes).SubRange(2, 3);
    part.WriteString("x");
    EXPECT_THROW(part.WriteBytes("yz"), std::out_of_range);
    EXPECT_EQ(bytes, "ab\x02xef");
    EXPECT_THROW(part.Skip(-1), std::out_of_range);
    // Start and length together exceed the range of int, so the bounds check must not be fooled by
    // the overflow.
    EXPECT_THROW(part.SubRange(1, INT32_MAX), std::out_of_range);
}

TEST(Messages, ValuesHaveTheirNamesOrTheirBits) {
    using GameServerAPI::EnumExtentions::GetString, Enums::EnumExtentions::GetString;
    EXPECT_EQ(GetString(PowerUpType(16)), "Powerpill");
    EXPECT_EQ(GetString(ResourceName(0xCE3C4A90)), "Prismors");
    EXPECT_EQ(GetString(Iso2CountryCode(0x98E4DC09)), "UK");
    // A value without a name shows its 32 bits, so a negative one has no minus sign.
    EXPECT_EQ(GetString(TrackZone(-2)), "0xFFFFFFFE");
    EXPECT_EQ(GetString(Enums::ErrorTypes(65451529)), "ACCOUNT_MANAGER_ACCOUNT_BANNED");
    EXPECT_EQ(GetString(Enums::ErrorTypes(42)), "0x0000002A");
}

}
