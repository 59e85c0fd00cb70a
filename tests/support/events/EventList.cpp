/*
 * Checks uses of events against the tables in docs/events.md. A static initialiser hands Inspect()
 * to EventDispatch. Inspect() checks the rank of a listener and then the argument types, and
 * Complain() reports a mismatch as a test failure at the place of use. Both tables are read once,
 * on first use, through ForEachRow(), which tells them apart by their number of columns.
 */
#include "support/events/EventList.h"
#include "common/events/EventDispatch.h"
#include "engine/io/Paths.h"
#include "support/Sources.h"
#include <fmt/ranges.h>
#include <gtest/gtest.h>

namespace {

// Cuts this file's path before support/, which leaves the folder of the tests. Inspect() looks for
// it at the start of other file names, so the build must spell both in the same way.
constexpr std::string_view thisFile = __FILE__, testsFolder = thisFile.substr(0, thisFile.rfind("support/"));

// Returns the texts between backticks.
std::vector<std::string> Quoted(std::string_view cell) {
    std::vector<std::string> quoted;
    // Text inside backticks lands at the odd indexes: `A`, `B` splits into five pieces, with A at
    // 1 and B at 3.
    const std::vector<std::string> pieces = Split(cell, '`');
    for (std::size_t i = 1; i < pieces.size(); i += 2) quoted.push_back(pieces[i]);
    return quoted;
}

// Visits each row that begins with a name, in the tables with this number of columns.
void ForEachRow(std::size_t columns, const std::function<void(std::span<const std::string>, int line)>& visit) {
    int number = 0;
    for (const std::string& line : SplitLines(Sources::Read("docs/events.md"))) {
        ++number;
        const std::vector<std::string> cells = Split(line, '|'); // the first and the last cell lie outside of the table
        // A row of 3 columns splits into 5 cells. A further | inside a cell changes the count, and
        // the row is skipped.
        if (line.starts_with("| `") && cells.size() == columns + 2) visit(std::span(cells).subspan(1, columns), number);
    }
}

// Compares type names. The listed name may lack its namespaces and outer classes.
bool IsSame(std::string_view listed, std::string_view used) {
    // "Foo" fits "a::Foo", where index 6 - 3 - 1 = 2 holds a colon, but not "BigFoo". Equality is
    // tested first because equal lengths would make the index wrap below zero.
    return used.ends_with(listed) && (used == listed || used[used.size() - listed.size() - 1] == ':');
}

bool Derives(std::string_view derived, std::string_view base) {
    // No check needed: EventDispatch refuses arguments that don't derive from Tracked.
    if (base == "Tracked") return true;
    const auto find = [](std::string_view name) { return Type::Find(name.substr(name.rfind(':') + 1)); };
    return find(derived) && find(base) && find(derived)->IsA(*find(base));
}

// Different numbers of arguments never fit. The direction of inheritance depends on the role: a
// raiser may pass a class derived from the listed one, while a listener may ask for a base of it.
bool Fits(const EventUse& use, const EventList::Row& row) {
    return std::ranges::equal(row.arguments, use.arguments, [&](std::string_view listed, std::string_view used) {
        if (IsSame(listed, used)) return true;
        return use.role == EventUse::Raising ? used == "none" || Derives(used, listed) : Derives(listed, used);
    });
}

void Complain(const EventUse& use, const std::string& complaint) {
    static std::set<std::string> told;
    // The key leaves out the line, so a complaint is told once for each file, however often the
    // event is used there.
    if (told.insert(complaint + use.where.file_name()).second)
        ADD_FAILURE_AT(use.where.file_name(), int(use.where.line())) << complaint;
}

void CheckRank(const EventUse& use) {
    // A class has the same name as its source file.
    const std::string_view listener = Paths::Stem(use.where.file_name());
    const auto& ranked = EventList::Ranked();
    const auto found = std::ranges::find_if(
        ranked, [&](const auto& row) { return row.event == use.name && row.listener == listener; });
    // The table has no column for Normal, so a listener that isn't listed must use that rank.
    const std::string_view listed = found == ranked.end() ? "Normal" : found->rank;
    if (use.rank != listed)
        Complain(use, fmt::format("{} hears \"{}\" at {}, but docs/events.md says {}: each rank needs a reason there",
                                  listener, use.name, use.rank, listed));
}

// An event may have several rows, and one that fits is enough. A test that uses a listed event has
// to fit a row too. The rank is checked apart from the arguments, so one use can cause two
// complaints.
void Inspect(const EventUse& use) {
    const auto [first, last] = EventList::Rows().equal_range(use.name);
    const bool isOfTheGame = !std::string_view(use.where.file_name()).starts_with(testsFolder);
    if (first == last && !isOfTheGame) return; // a test may use events of its own
    if (isOfTheGame && use.role == EventUse::Listening) CheckRank(use);
    if (std::any_of(first, last, [&](const auto& row) { return Fits(use, row.second); })) return;

    Complain(use, fmt::format("\"{}\" is {} with ({}), but docs/events.md {}", use.name,
                              use.role == EventUse::Raising ? "raised" : "listened to", fmt::join(use.arguments, ", "),
                              first == last ? "has no row for it"
                                            : fmt::format("says ({})", fmt::join(first->second.arguments, ", "))));
}

// The assignment is what counts: it runs while static objects are initialised, so no test has to
// install the check.
[[maybe_unused]] const bool isInspecting = (EventDispatch::s_inspector = &Inspect);

}

const std::multimap<std::string, EventList::Row, std::less<>>& EventList::Rows() {
    static const auto rows = [] {
        std::multimap<std::string, Row, std::less<>> read;
        ForEachRow(3, [&](std::span<const std::string> cells, int line) {
            for (std::string& name : Quoted(cells[0])) read.emplace(std::move(name), Row{Quoted(cells[1]), line});
        });
        return read;
    }();
    return rows;
}

const std::vector<EventList::RankedListener>& EventList::Ranked() {
    static const auto ranked = [] {
        constexpr std::string_view columns[] = {"Highest", "High", "Low", "Lowest"};
        std::vector<RankedListener> read;
        // The six columns are the event, the four ranks and one that isn't read. A listener in
        // cells[3] gets columns[2], "Low".
        ForEachRow(std::size(columns) + 2, [&](std::span<const std::string> cells, int) {
            for (const std::string& event : Quoted(cells[0]))
                for (std::size_t i = 0; i < std::size(columns); ++i)
                    for (const std::string& listener : Quoted(cells[i + 1]))
                        read.push_back({event, listener, columns[i]});
        });
        return read;
    }();
    return ranked;
}
