#pragma once
#include <map>
#include <string>
#include <vector>

// The rows of docs/events.md. Test programs that contain the whole game compare each use of an event with them.
struct EventList {
    struct Row {
        std::vector<std::string> arguments; // the type of each argument
        int line;
    };
    struct RankedListener {
        std::string event, listener;
        std::string_view rank;
    };

    static const std::multimap<std::string, Row, std::less<>>& Rows();
    // Returns the rows of the table "Priorities" in docs/events.md.
    static const std::vector<RankedListener>& Ranked();
};
