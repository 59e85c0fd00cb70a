#pragma once
#include "common/messages/schema/LoginMessages.h"

// The result of a login, passed to listeners of the event "VriskServerConnectionAttempt".
struct VriskServerConnectionInfo {
    bool Connected() const { return networkMessage && !networkMessage->banned; }

    std::optional<GameServerAPI::LoginResult> networkMessage; // empty if the login has failed
    std::string environment;
};
