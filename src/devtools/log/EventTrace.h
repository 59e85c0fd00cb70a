#pragma once
#include "common/events/EventArgument.h"
#include <fstream>

// Writes a line for each event that the game raises, except PostCameraUpdate, to the file given by `--events`. The line
// has the game time, the event's name and its arguments, such as "12.350 StartGameState Menu".
class EventTrace : public Tracked {
public:
    // Called at the start of the program. Does nothing if the option `--events` is not used.
    static void Start();

private:
    void Write(std::string_view name, EventArguments arguments);

    std::ofstream m_file;
};
