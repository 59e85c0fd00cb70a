#pragma once
#include <optional>
#include <span>
#include <vector>

#include "common/messages/Enumerations.h"
#include "services/analytics/events/EventField.h"

// One kind of analytics event. Its name, its keys and their order are a contract with the receiver.
struct EventRow {
    std::string_view name;
    std::vector<EventField> fields;

    // Its road is the automatic queue, unless one of these two says otherwise.
    std::optional<GameServerAPI::AnalyticsCategory> manualQueue;
    bool immediately = false;

    bool (*isLateDataReady)() = nullptr; // for its late fields
};

namespace EventTable {

// Handed in at the start, for the rows read all of the game.
void SetRows(std::span<const EventRow> rows);
std::span<const EventRow> Rows();
// Throws for a name that has no row.
const EventRow& Find(std::string_view name);

}
