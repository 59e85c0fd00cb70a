#pragma once
#include "common/messages/schema/EventMessages.h"
#include "engine/base/Result.h"
#include "engine/text/Date.h"

// The live events of the built-in game server, from content/events/calendar.yaml. The calendar covers a few weeks and
// repeats for ever.
namespace EventCalendar {

inline constexpr std::string_view fileName = "HomeServer/calendar"; // in the package folder

struct Entry {
    // Start and length of the event, in days. A start of 1.5 is noon (UTC) of the calendar's second day.
    float start = 0, days = 0;
    std::optional<float> notice; // the event is announced this many days before its start; 2 if not set
    std::optional<std::string> eventId, assetBundle;
    RequiredList<GameServerAPI::EventEffect> effects;
    static const MessageType s_type;
};

struct Round {
    std::optional<std::string> firstDay; // when the calendar begins, such as "2027-01-04"
    int days = 0;
    RequiredList<Entry> events;
    static const MessageType s_type;
};

// Returns the live events that are running or announced at the given time, sorted by start. An event's unique id
// contains its first day: "LANTERNS-2027-01-04".
std::vector<GameServerAPI::Event> EventsAt(engine::DateTime utc);
std::vector<GameServerAPI::Event> EventsAt(engine::DateTime utc, const Round& round);

}
