#pragma once
#include "common/messages/Enumerations.h"
#include "common/messages/Message.h"

// A list that is always written. One that the server leaves out is empty.
template <class Message> using RequiredList = std::vector<std::optional<Message>>;

template <class Message> std::vector<const Message*> PresentIn(const RequiredList<Message>& list) {
    std::vector<const Message*> present;
    for (const std::optional<Message>& message : list)
        if (message) present.push_back(&*message);
    return present;
}

// A live event as the server lists it: its schedule, and an embedded message for each of its effects.
namespace GameServerAPI {

struct EventScheduling {
    std::int64_t eventStart = 0; // seconds since 1970
    std::int64_t eventEnd = 0;   // 0: it has no end
    static const MessageType s_type;
};

struct EventEffect {
    int effectMessageId = 0;
    AnyMessage effectMessage;
    std::optional<std::string> uniqueInstanceId; // within its event
    static const MessageType s_type;
};

struct Event {
    std::optional<EventScheduling> schedule;
    RequiredList<EventEffect> effects;
    std::optional<std::string> uniqueId; // of this time that it takes place
    std::optional<std::string> eventId;  // of its content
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
