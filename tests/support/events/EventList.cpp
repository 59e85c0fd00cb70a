#include "support/events/EventList.h"
#include "common/events/EventDispatch.h"
#include "support/Sources.h"
#include <fmt/ranges.h>
#include <gtest/gtest.h>

namespace {

constexpr std::string_view thisFile = __FILE__, testsFolder = thisFile.substr(0, thisFile.rfind("support/"));

// What stands between the backticks of a cell.
std::vector<std::string> Quoted(std::string_view cell) {
    std::vector<std::string> quoted;
    const std::vector<std::string> pieces = Split(cell, '`');
    for (std::size_t i = 1; i < pieces.size(); i += 2) quoted.push_back(pieces[i]);
    return quoted;
}

// The list may leave out the namespaces and classes in front of a name.
bool IsSame(std::string_view listed, std::string_view used) {
    return used.ends_with(listed) && (used == listed || used[used.size() - listed.size() - 1] == ':');
}

bool Derives(std::string_view derived, std::string_view base) {
    if (base == "Tracked") return true; // the bus itself refuses what is no object
    const auto find = [](std::string_view name) { return Type::Find(name.substr(name.rfind(':') + 1)); };
    return find(derived) && find(base) && find(derived)->IsA(*find(base));
}

bool Fits(const EventUse& use, const EventList::Row& row) {
    return std::ranges::equal(row.arguments, use.arguments, [&](std::string_view listed, std::string_view used) {
        if (IsSame(listed, used)) return true;
        return use.role == EventUse::Raising ? used == "none" || Derives(used, listed) : Derives(listed, used);
    });
}

void Inspect(const EventUse& use) {
    const auto [first, last] = EventList::Rows().equal_range(use.name);
    const bool isOfTheGame = !std::string_view(use.where.file_name()).starts_with(testsFolder);
    if (first == last && !isOfTheGame) return; // a test may make up its own
    if (std::any_of(first, last, [&](const auto& row) { return Fits(use, row.second); })) return;

    static std::set<std::string> told;
    const std::string complaint = fmt::format(
        "\"{}\" is {} with ({}), but docs/events.md {}", use.name,
        use.role == EventUse::Raising ? "raised" : "listened to", fmt::join(use.arguments, ", "),
        first == last ? "has no row for it" : fmt::format("says ({})", fmt::join(first->second.arguments, ", ")));
    if (told.insert(complaint + use.where.file_name()).second)
        ADD_FAILURE_AT(use.where.file_name(), int(use.where.line())) << complaint;
}

[[maybe_unused]] const bool isInspecting = (EventDispatch::s_inspector = &Inspect);

}

const std::multimap<std::string, EventList::Row, std::less<>>& EventList::Rows() {
    static const auto rows = [] {
        std::multimap<std::string, Row, std::less<>> read;
        int number = 0;
        for (const std::string& line : SplitLines(Sources::Read("docs/events.md"))) {
            ++number;
            const std::vector<std::string> cells = Split(line, '|');
            if (line.starts_with("| `") && cells.size() > 2)
                for (std::string& name : Quoted(cells[1])) read.emplace(std::move(name), Row{Quoted(cells[2]), number});
        }
        return read;
    }();
    return rows;
}
