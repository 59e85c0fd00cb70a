#pragma once
#include "common/events/EventArgument.h"
#include <fstream>

// Writes a line for each named event and load notification into the file that `--events` names, with game time, name
// and arguments: "12.350 StartGameState Menu". One for the world.
class EventTrace : public Tracked {
public:
    // Runs when the program starts, and does nothing without the option.
    static void Start();

private:
    void Write(std::string_view name, EventArguments arguments);

    std::ofstream m_file;
};
