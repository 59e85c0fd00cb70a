#pragma once
#include "common/messages/schema/EventMessages.h"
#include "engine/base/Result.h"
#include "engine/text/Date.h"

// The home server's live events: one round of so many days, which repeats for ever, and did so before its first day.
// The content builder makes its file from content/events/calendar.yaml.
namespace EventCalendar {

inline constexpr std::string_view fileName = "HomeServer/calendar"; // in the package folder

struct Entry {
    float start = 0, days = 0;   // from the first midnight of the round, UTC; it may reach into the next round
    std::optional<float> notice; // for how many days before its start it is listed; by default two
    std::optional<std::string> eventId, assetBundle;
    RequiredList<GameServerAPI::EventEffect> effects;
    static const MessageType s_type;
};

struct Round {
    std::optional<std::string> firstDay; // "2027-01-04"
    int days = 0;
    RequiredList<Entry> events;
    static const MessageType s_type;
};

// What a login lists at that time: the events that run or are about to, by their start. Each is named like its content
// and its first day, "LANTERNS-2027-01-04". Without a calendar there are none.
std::vector<GameServerAPI::Event> EventsAt(engine::DateTime utc);
std::vector<GameServerAPI::Event> EventsAt(engine::DateTime utc, const Round& round);

}
