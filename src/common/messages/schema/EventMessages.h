#pragma once
#include "common/messages/Message.h"

// A list that is written even if it is empty. If the server leaves it out, it is read as an empty list.
template <class Message> using RequiredList = std::vector<std::optional<Message>>;

template <class Message> std::vector<const Message*> PresentIn(const RequiredList<Message>& list) {
    std::vector<const Message*> present;
    for (const std::optional<Message>& message : list)
        if (message) present.push_back(&*message);
    return present;
}

// Messages that describe live events: the schedule of an event, and one message for each of its effects.
namespace GameServerAPI {

// Never change names or values: the server uses the values.
ENUMERATION(EventOnlineMode, Offline = 413657047, OnlineToStart = -43040916)

struct EventScheduling {
    std::int64_t eventStart = 0; // seconds since 1970
    std::int64_t eventEnd = 0;   // 0 if the event has no end
    static const MessageType s_type;
};

struct EventEffect {
    int effectMessageId = 0;
    AnyMessage effectMessage;
    std::optional<std::string> uniqueInstanceId; // identifies the effect within its event
    static const MessageType s_type;
};

struct Event {
    std::optional<EventScheduling> schedule;
    RequiredList<EventEffect> effects;
    std::optional<std::string> uniqueId; // differs each time the event takes place
    std::optional<std::string> eventId;  // identifies the event; the same each time the event takes place
    std::optional<std::string> assetBundle;
    EventOnlineMode onlineMode{};
    std::optional<std::string> minimumClientVersion;
    static const MessageType s_type;
};

struct EventData {
    RequiredList<Event> events;
    static const MessageType s_type;
};

}
