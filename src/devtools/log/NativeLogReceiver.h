#pragma once
#include "core/Engine.h"

// Takes the lines that a native library sends by name, so that they are no unknown messages, and drops them.
class NativeLogReceiver : public Component {
public:
    void NativeLogToDebugMenu(std::string_view) {}

    DESCRIBE(NativeLogReceiver, Component, NativeLogToDebugMenu)
};
