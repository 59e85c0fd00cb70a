#pragma once
#include <map>
#include <string>
#include <vector>

// The rows of docs/events.md. Every test program that has the game's floor holds the game's uses of events against it.
struct EventList {
    struct Row {
        std::vector<std::string> arguments; // their types
        int line;
    };

    static const std::multimap<std::string, Row, std::less<>>& Rows();
};
