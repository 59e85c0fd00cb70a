#pragma once
#include "common/messages/schema/FeatureMessages.h"
#include "services/analytics/events/EventField.h"
#include <optional>
#include <span>
#include <vector>

// Describes one kind of analytics event. Don't change the event's name, its JSON keys or their order: the server that
// receives the events relies on them.
struct EventRow {
    std::string_view name;
    std::vector<EventField> fields;

    // If set, the event waits in the queue of this category until ProcessManualQueue posts the queue.
    std::optional<GameServerAPI::AnalyticsCategory> manualQueue;
    // If true, the event is posted at once. If false, the event is posted together with others.
    bool immediately = false;

    // Returns true once the fields marked Late can be read. Null if no field of the event is marked Late.
    bool (*isLateDataReady)() = nullptr;
};

namespace EventTable {

// Sets the table of analytics events at the program's start. The rows are in AnalyticsEvents.cpp, because they read
// values from all parts of the game.
void SetRows(std::span<const EventRow> rows);
std::span<const EventRow> Rows();
// Throws if there is no event of that name.
const EventRow& Find(std::string_view name);

}
