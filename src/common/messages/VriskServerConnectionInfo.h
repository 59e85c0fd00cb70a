#pragma once
#include "core/Engine.h"

// What "VriskServerConnectionAttempt" tells of a login.
// Stand-in: of the login's result there is only the server's time.
struct VriskServerConnectionInfo {
    bool Connected() const { return serverTime.has_value(); }
    std::int64_t ServerTime() const { return serverTime.value(); }

    std::optional<std::int64_t> serverTime; // seconds since 1970
};
