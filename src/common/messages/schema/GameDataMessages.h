#pragma once
#include "common/messages/Message.h"

// The game's configuration as it travels and rests: a list of entries, each with the message of one section.
namespace GameServerAPI {

struct GameDataEntry {
    int messageInstanceId = 0;
    AnyMessage messageInstance;
    static const MessageType s_type;
};

struct GameData {
    MessageList<GameDataEntry> entries;
    int hash = 0;
    std::optional<std::string> payloadIdentifier;
    static const MessageType s_type;
};

}
