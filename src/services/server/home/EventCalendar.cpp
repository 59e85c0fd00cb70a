/*
 * Turns the repeating calendar into the live events for a given time. One overload of EventsAt
 * reads and decodes the file, then passes the calendar to the other, which works out for each
 * entry the repetitions that are running or announced. MessageOf makes a message from each
 * repetition. Nothing is kept between calls, so the file is read again each time.
 */
#include "services/server/home/EventCalendar.h"
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "core/logging/QVOutput.h"
#include "core/time/TimeUtils.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "services/server/home/EventMessage.h"

namespace EventCalendar {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType Entry::s_type(0x04001852, MessageFields<Entry>{
    {0, "Start", &Entry::start, required},
    {1, "Days", &Entry::days, required},
    {2, "Notice", &Entry::notice},
    {3, "EventId", &Entry::eventId, required},
    {4, "AssetBundle", &Entry::assetBundle},
    {5, "Effects", &Entry::effects, required},
}, MessageType::outsideTheFactory);

const MessageType Round::s_type(0x04B7C16E, MessageFields<Round>{
    {0, "FirstDay", &Round::firstDay, required},
    {1, "Days", &Round::days, required},
    {2, "Events", &Round::events, required},
}, MessageType::outsideTheFactory);
// clang-format on

namespace {

constexpr float usualNoticeDays = 2;

// Rounds to whole minutes, because a float can't hold a third of a day exactly.
std::int64_t SecondsOf(float days) { return std::llround(double(days) * 24 * 60) * 60; }

// `start` is the start of one repetition, in Unix seconds. Its date is part of the unique id, so
// that repetitions of the same entry get different ids.
GameServerAPI::Event MessageOf(const Entry& entry, std::int64_t start) {
    const DateTime day = DateTime::FromUnixSeconds(start).value_or(DateTime());
    return {.schedule = {{start, start + SecondsOf(entry.days)}},
            .effects = entry.effects,
            .uniqueId = fmt::format("{}-{}", entry.eventId.value_or(""), ToText(day, DateForms::yearFirst)),
            .eventId = entry.eventId,
            .assetBundle = entry.assetBundle,
            .minimumClientVersion = std::string(ZoltVrisk::Server::EventMessage::EventSystemIntroductionVersion)};
}

}

std::vector<GameServerAPI::Event> EventsAt(DateTime utc, const Round& round) {
    const std::optional<DateTime> firstDay = ParseDate(round.firstDay.value_or(""), DateForms::yearFirst);
    // With a period of zero, the remainder below would divide by zero and the loop would not end.
    if (!firstDay || round.days < 1) return {};
    const std::int64_t now = utc.UnixSeconds(), period = round.days * TimeUtils::secondsPerDay;

    std::vector<GameServerAPI::Event> events;
    for (const Entry* entry : PresentIn(round.events)) {
        // Events that start after this time are not announced yet.
        const std::int64_t horizon = now + SecondsOf(entry->notice.value_or(usualNoticeDays));
        // An example in days, with a period of 28, a start of 1.5 and a notice of 2: on day 30,
        // `horizon` is 32 and `sinceFirst` is 30.5. The remainder is 2.5, so the last start is
        // 29.5. Before the calendar's first day `sinceFirst` can be negative, and so can its
        // remainder; adding `period` corrects that.
        const std::int64_t sinceFirst = horizon - firstDay->UnixSeconds() - SecondsOf(entry->start);
        // The event starts every `period` seconds. Find the last start that is not after `horizon`.
        std::int64_t start = horizon - (sinceFirst % period + period) % period;
        // Goes back until a repetition has already ended. An event that is longer than the period,
        // or has a long notice, can be listed more than once.
        for (; start + SecondsOf(entry->days) > now; start -= period) events.push_back(MessageOf(*entry, start));
    }
    std::ranges::stable_sort(events, {}, [](const GameServerAPI::Event& event) { return event.schedule->eventStart; });
    return events;
}

std::vector<GameServerAPI::Event> EventsAt(DateTime utc) {
    const std::string path = Paths::Join(Folders::Package(), fileName);
    // A missing file just means that there are no events, so it is not logged. An unreadable one
    // is.
    if (!Files::Exists(path)) return {};
    const Result<std::string> bytes = Files::Read(path);
    const Result<Round> round = bytes ? MessageCodec::Decode<Round>(*bytes) : Failure(bytes.error());
    if (round) return EventsAt(utc, *round);
    QVOutput::LogError("The calendar of live events cannot be read: {}", round.error());
    return {};
}

}
