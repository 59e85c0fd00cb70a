/*
 * Logs messages through static functions, passing them as arguments so that braces in them aren't
 * read as placeholders.
 */
#pragma once
#include "core/Engine.h"

class PTDebugOutput : public Component {
public:
    static void PushMessage(std::string_view message) { LogInfo("{}", message); }
    static void LogUsefulNotes();

    DESCRIBE(PTDebugOutput, Component)
};
