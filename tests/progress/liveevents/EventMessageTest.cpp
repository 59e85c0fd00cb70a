/*
 * Checks how a live event gets from a login's JSON into the cache: the JSON is decoded, passes
 * EventMessage::Check and becomes bytes that EventMessage::Decode reads back. The event tests
 * start from one sound hunt and swap pieces of its text, so a refusal or a changed result can be
 * traced to the swapped piece. The last two tests stand apart: one reads effects out of the JSON
 * of an older save, the other works out which events a repeating calendar lists at a given time.
 */
#include "services/server/home/EventMessage.h"
#include "common/messages/MessageJson.h"
#include "common/messages/schema/RunEffectMessages.h"
#include "core/json/JSONSerializer.h"
#include "progress/liveevents/EventSerialisation.h"
#include "services/server/home/EventCalendar.h"
#include "support/CoreTest.h"
#include "support/Hex.h"

namespace {

using testing::ElementsAre, testing::HasSubstr;
using ZoltVrisk::Server::EventMessage, ZoltVrisk::Server::EventSerialisation;
using EventMessageTest = CoreTest;

// The tests search this text for literal pieces such as "EventStart":5 and replace them. A change
// of spacing or order here needs the same change there, or the piece isn't found and the event
// stays sound.
const std::string hunt = R"({"UniqueId":"u","EventId":"E","MinimumClientVersion":"","OnlineMode":-43040916,
    "Schedule":{"EventStart":5},
    "Effects":[{"EffectMessageId":-66706914,"UniqueInstanceId":"t","EffectMessage":{"NumToCollect":20}}]})";

// Both the parsed JSON and the decoded message are unwrapped at once, so the text must be readable
// JSON for an event. Only the verdict of Check comes back to the caller as a value or an error.
EventMessage::Checked FromJson(std::string_view json) {
    return EventMessage::Check(
        MessageJson::DecodeJson<GameServerAPI::Event>(*Quovell::JSONSerializer::DecodeObject(json)).value());
}

TEST_F(EventMessageTest, ALoginsEventIsCachedInTheServersBinaryForm) {
    const auto message = FromJson(hunt).value();
    // Compares the whole byte string, so a changed layout fails here even if Decode could still
    // read it.
    EXPECT_EQ(message->Bytes(), FromHex("00 02 00 05  01 01 13 00 9E C4 98 E0 0F 01 9E C4 98 E0 0F 02 00 14 02 02 74"
                                        "  02 02 75  03 02 45  06 01"));
    // The hunt's schedule has a start but no end, which counts as an end that never comes.
    EXPECT_EQ(message->EndUtc(), DateTime::Max());
    EXPECT_EQ(message->MinimumClientVersion(), "4.18.0");
    // Two further bytes behind the message must neither stop Decode nor turn up in the bytes of
    // the decoded message.
    EXPECT_EQ(EventMessage::Decode(message->Bytes() + FromHex("07 01")).value()->Bytes(), message->Bytes());
}

TEST_F(EventMessageTest, ABrokenOneIsReadAndThenRefused) {
    const std::string endless(300, 'u');
    // A row replaces the sound piece by the broken one and names a word of the expected error. The
    // first row turns the effect's id -66706914 into 12345, which must be refused as "unknown".
    const struct {
        std::string sound, broken, reason;
    } cases[] = {
        {"-66706914", "12345", "unknown"},
        {R"("NumToCollect":20)", R"("MinDistance":1e60)", "number"},
        {R"("NumToCollect":20)", R"("NumToCollect":-1)", "negative"},
        {R"(-66706914,"UniqueInstanceId":"t","EffectMessage":{)",
         R"(1770574896,"UniqueInstanceId":"t","EffectMessage":{"PlayerCostsMultiplier":-0.5,)", "negative"},
        {R"("EffectMessage":{)", R"("Other":{)", "unknown"},
        {R"("Effects":[)", R"("Effects":[7,)", "unknown"},
        {R"("Effects":[)", R"("Effects":[{"EffectMessageId":991421927,"UniqueInstanceId":"t","EffectMessage":{}},)",
         "instance id"},
        {R"(-66706914,"UniqueInstanceId":"t","EffectMessage":{)",
         R"(-675403299,"UniqueInstanceId":"t","EffectMessage":{"AssetBundle":"","ValidEventStages":["x"],)", "read"},
        {"-66706914", "1006190890", "MainReward"},
        {R"("Schedule")", R"("Other")", "Schedule"},
        {R"("UniqueId":"u")", R"("UniqueId":"")", "unique id"},
        {R"("UniqueId":"u")", R"("UniqueId":")" + endless + '"', "unique id"},
        {R"("UniqueInstanceId":"t")", R"("UniqueInstanceId":")" + endless + '"', "instance id"},
        {R"("EventStart":5)", R"("EventEnd":1799000000000)", "dates"},
    };
    for (const auto& [sound, broken, reason] : cases) {
        const EventMessage::Checked message = FromJson(ReplaceAll(hunt, sound, broken));
        // Stops the test if an event is accepted, because the next line reads an error that exists
        // only after a refusal.
        ASSERT_FALSE(message) << broken;
        EXPECT_THAT(message.error(), HasSubstr(reason));
    }
}

TEST_F(EventMessageTest, ListsThatAreLeftOutAreEmpty) {
    // The new effect names its gem amounts but has no field for ring amounts.
    const auto springs = FromJson(ReplaceAll(ReplaceAll(hunt, "-66706914", "-457659028"), R"("NumToCollect":20)",
                                             R"("UniqueId":"s","GemAwardQuantities":[{"MinValue":2}])"));
    // Goes through the bytes as well, so the missing list must still be an empty one after a trip
    // through the cache.
    const auto cached = EventMessage::Decode(springs.value()->Bytes()).value();
    const auto& effect = *cached->Effects().at(0)->effectMessage.As<GameServerAPI::EventEffectSpringRewards>();
    EXPECT_TRUE(effect.ringAwardQuantities.empty());
    EXPECT_EQ(effect.gemAwardQuantities.at(0)->minValue, 2);
}

TEST_F(EventMessageTest, TheEffectsOfAnOlderSaveAreTakenOverAllOrNone) {
    // An effect is a JSON string in the list, and its m_effect is again a string that holds JSON.
    // This is why the quotes are escaped once at the outer level and twice at the inner one.
    const std::string older = R"("{\"m_effectId\":7,\"m_uniqueInstanceId\":\"t\",\"m_effect\":)"
                              R"(\"{\\\"m_effectProgressJson\\\":\\\"x\\\",\\\"m_completed\\\":true}\"}")";
    const auto effectsOf = [](const std::string& list) {
        return EventSerialisation::Read(R"({"m_effects":[)" + list + "]}").value().m_serialised;
    };
    EXPECT_THAT(effectsOf(older), ElementsAre(testing::FieldsAre(7, "t", "x", true)));
    // The second effect has the id 0 and can't be taken over. The first one, which was read
    // without trouble above, must then be dropped too.
    EXPECT_THAT(effectsOf(older + "," + ReplaceAll(older, ":7", ":0")), ElementsAre());
}

TEST(EventCalendarTest, RepeatsForEverAndNamesEachTimeAnew) {
    // Starts, lengths and notices are in days. SHORT starts 3.5 days after 4 January, at noon on
    // the 7th, is listed one day ahead and ends after a third of a day, at 20:00. LATE runs from
    // day 12 to day 16 of a round of 14, so it reaches two days into the next round: the one from
    // 2 January is still listed on the 4th.
    const EventCalendar::Round round{.firstDay = "2027-01-04",
                                     .days = 14,
                                     .events = {{{.start = 12, .days = 4, .notice = 0, .eventId = "LATE"}},
                                                {{.start = 0, .days = 14, .eventId = "ALL"}},
                                                {{.start = 3.5f, .days = 1 / 3.0f, .notice = 1, .eventId = "SHORT"}}}};
    const struct {
        const char *time, *listed;
    } cases[] = {
        {"04/01/2027 00:00", "LATE-2027-01-02 ALL-2027-01-04"},
        {"06/01/2027 11:59", "ALL-2027-01-04"},
        {"06/01/2027 12:00", "ALL-2027-01-04 SHORT-2027-01-07"},
        {"07/01/2027 19:59", "ALL-2027-01-04 SHORT-2027-01-07"},
        {"07/01/2027 20:00", "ALL-2027-01-04"},
        {"17/01/2027 09:00", "ALL-2027-01-04 LATE-2027-01-16 ALL-2027-01-18"},
        {"01/01/2020 09:00", "ALL-2019-12-30"},
        {"31/12/2999 09:00", "LATE-2999-12-28 ALL-2999-12-30"},
    };
    for (const auto& [time, listed] : cases) {
        std::vector<std::string> ids;
        // The ids must come in the order of their starts, although the round names LATE before
        // ALL.
        for (const auto& event : EventCalendar::EventsAt(*ParseDate(time, DateForms::dayFirstWithTime), round))
            ids.push_back(*event.uniqueId);
        EXPECT_EQ(ids, Split(listed, ' ')) << time;
    }
}

}
