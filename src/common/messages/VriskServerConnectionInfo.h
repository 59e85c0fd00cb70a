#pragma once
#include "common/messages/schema/LoginMessages.h"

// What "VriskServerConnectionAttempt" tells of a login.
struct VriskServerConnectionInfo {
    bool Connected() const { return networkMessage && !networkMessage->banned; }

    std::optional<GameServerAPI::LoginResult> networkMessage; // none if it has failed
    std::string environment;
};
