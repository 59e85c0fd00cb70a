#include "services/analytics/events/EventTable.h"

namespace {
struct Table {
    std::span<const EventRow> rows;
};
}

void EventTable::SetRows(std::span<const EventRow> rows) { Shared<Table>().rows = rows; }
std::span<const EventRow> EventTable::Rows() { return Shared<Table>().rows; }

const EventRow& EventTable::Find(std::string_view name) {
    const auto row = std::ranges::find(Rows(), name, &EventRow::name);
    if (row == Rows().end()) throw std::invalid_argument(fmt::format("There is no analytics event {}.", name));
    return *row;
}
