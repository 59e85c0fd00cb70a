#pragma once
#include "common/messages/Message.h"

// Messages that contain the game's configuration, such as prices. The game receives the configuration from the server,
// and stores a copy.
namespace GameServerAPI {

// Contains the settings of one part of the game, for example the store.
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
