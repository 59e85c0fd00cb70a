/*
 * Describes the container for the game's configuration: GameData holds the entries, and each entry
 * wraps one settings message of any type. The game also stores a copy, so changing a tag or a
 * quoted name can make existing copies unreadable.
 */
#include "common/messages/schema/GameDataMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType GameDataEntry::s_type(0x3758B6F6, MessageFields<GameDataEntry>{
    {0, "MessageInstanceId", &GameDataEntry::messageInstanceId},
    {1, "MessageInstance", &GameDataEntry::messageInstance, required},
}, MessageType::readsJson);

const MessageType GameData::s_type(0x9A5FCADC, MessageFields<GameData>{
    {0, "Entries", &GameData::entries, required},
    {1, "Hash", &GameData::hash},
    {2, "PayloadIdentifier", &GameData::payloadIdentifier, required},
}, MessageType::readsJson);
// clang-format on

}
