#pragma once
#include "core/Engine.h"

// A developer's notes, written to the log.
class PTDebugOutput : public Component {
public:
    static void PushMessage(std::string_view message) { LogInfo("{}", message); }
    static void LogUsefulNotes();

    DESCRIBE(PTDebugOutput, Component)
};
