#pragma once
#include <map>
#include <string>
#include <vector>

// The rows of docs/events.md. Every test program that has the game's floor holds the game's uses of events against
// them.
struct EventList {
    struct Row {
        std::vector<std::string> arguments; // their types
        int line;
    };
    struct RankedListener {
        std::string event, listener;
        std::string_view rank;
    };

    static const std::multimap<std::string, Row, std::less<>>& Rows();
    // Those under "Who hears first". The class has the name of its file.
    static const std::vector<RankedListener>& Ranked();
};
