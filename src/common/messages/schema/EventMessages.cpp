/*
 * Defines the type number and the field table of each live event message. EventData holds the
 * events, an Event holds its schedule and effects, and an EventEffect wraps one message of any
 * type. The three inner messages pass readsJson, but EventData does not.
 */
#include "common/messages/schema/EventMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType EventScheduling::s_type(0x81E473AE, MessageFields<EventScheduling>{
    {0, "EventStart", &EventScheduling::eventStart},
    {1, "EventEnd", &EventScheduling::eventEnd},
}, MessageType::readsJson);

const MessageType EventEffect::s_type(0x511DE4AB, MessageFields<EventEffect>{
    {0, "EffectMessageId", &EventEffect::effectMessageId},
    {1, "EffectMessage", &EventEffect::effectMessage, required | lenient},
    {2, "UniqueInstanceId", &EventEffect::uniqueInstanceId, required},
}, MessageType::readsJson);

// OnlineMode is binaryOnly, so an event read from JSON keeps onlineMode at 0, which is neither
// Offline nor OnlineToStart.
const MessageType Event::s_type(0x0403827A, MessageFields<Event>{
    {0, "Schedule", &Event::schedule, required},
    {1, "Effects", &Event::effects, required | lenient},
    {2, "UniqueId", &Event::uniqueId, required},
    {3, "EventId", &Event::eventId, required},
    {4, "AssetBundle", &Event::assetBundle},
    {5, "OnlineMode", &Event::onlineMode, binaryOnly},
    {6, "MinimumClientVersion", &Event::minimumClientVersion, required},
}, MessageType::readsJson);

const MessageType EventData::s_type(0x794A1944, MessageFields<EventData>{
    {0, "Events", &EventData::events, required},
});
// clang-format on

}
