#pragma once
#include "core/Engine.h"

// Receives log lines from a native library, and ignores them. Without a receiver, each line would be logged as an
// unknown message.
class NativeLogReceiver : public Component {
public:
    void NativeLogToDebugMenu(std::string_view) {}

    DESCRIBE(NativeLogReceiver, Component, NativeLogToDebugMenu)
};
