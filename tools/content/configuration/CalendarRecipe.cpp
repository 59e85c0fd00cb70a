/*
 * Loads the authored round into a message, checks it and packs it in encoded form. MakeCalendar
 * stops early if loading failed or the round itself has no usable date or length, since the checks
 * of the entries rely on both. Then it names the effects of each entry and has CheckEntry compare
 * the times with the length of the round.
 */
#include "common/messages/MessageCodec.h"
#include "common/messages/MessageType.h"
#include "content/configuration/MessageLoading.h"
#include "services/server/home/EventCalendar.h"
#include <cmath>
#include <map>
#include <set>

// The recipe `calendar:` packs the calendar of live events, which repeats for ever. The built-in server lists the
// events from it.
namespace content {
namespace {

using EventCalendar::Entry;
using EventCalendar::Round;

// Numbers the effects of each kind: "StoreCards1", "StoreCards2". So saved progress still finds its effect after
// effects of other kinds have been added.
void NameEffects(Entry& entry) {
    // Counting starts again for each entry, so the numbers are unique within one event and not
    // across the calendar.
    std::map<int, int> counts;
    for (auto& effect : entry.effects)
        effect->uniqueInstanceId =
            fmt::format("{}{}", effect->effectMessage.GetType()->Name().substr(std::strlen("EventEffect")),
                        ++counts[effect->effectMessageId]);
}

void CheckEntry(const Entry& entry, const Round& round, const Authored& data, Job& job) {
    const auto isWithinRound = [&](float days) { return days >= 0 && days <= float(round.days); };
    // The end of the round is already the start of the next one: in a round of 28 days, a start of
    // 27.5 fits and 28 does not.
    if (!isWithinRound(entry.start) || entry.start == float(round.days))
        job.Mistake(data, "its start lies outside the round");
    // A duration equal to the whole round is allowed, and a missing notice counts as 0.
    if (!isWithinRound(entry.days) || entry.days == 0 || !isWithinRound(entry.notice.value_or(0)))
        job.Mistake(data, "it lasts for some time, and neither that nor its notice is longer than the round");
    if (entry.effects.empty()) job.Mistake(data, "an event without effects would never start");
    if (entry.assetBundle && job.ListFiles("events/" + *entry.assetBundle).empty())
        job.Mistake(data, fmt::format("there is no bundle events/{}", *entry.assetBundle));
}

void MakeCalendar(Job& job) {
    Round round;
    LoadMessage(Round::s_type, &round, job.Source(), job);
    if (!job.Mistakes().empty()) return;
    if (!ParseDate(*round.firstDay, DateForms::yearFirst) || round.days < 1)
        return job.Mistake(job.Source(), "a round has a firstDay such as 2027-01-04, and at least one day");

    std::set<std::pair<std::string, float>> starts;
    for (std::size_t i = 0; i < round.events.size(); ++i) {
        Entry& entry = *round.events[i];
        // Lists are loaded in their written order, so item i is the source of event i and mistakes
        // point to the right place.
        const Authored& data = job.Source().Find("events")->items[i];
        NameEffects(entry);
        CheckEntry(entry, round, data, job);
        // Starts are compared by whole days: 3.25 and 3.75 both count as day 3 and clash if the
        // eventId is the same.
        if (!starts.emplace(*entry.eventId, std::floor(entry.start)).second)
            job.Mistake(data, fmt::format("{} starts twice on one day", *entry.eventId));
    }
    job.AddFile(std::string(EventCalendar::fileName), MessageCodec::Encode(round).value());
}

const Recipe calendar("calendar", &MakeCalendar);

}
}
