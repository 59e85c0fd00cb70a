/*
 * Defines the field tables of the zone messages, which, unlike those of the run and store effects,
 * don't pass readsJson.
 */
#include "common/messages/schema/ZoneMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType GameDataZoneAnimalFriend::s_type(0x2EF04482, MessageFields<GameDataZoneAnimalFriend>{
    {0, "AnimalFriendType", &GameDataZoneAnimalFriend::animalFriendType},
    {1, "AwardChance", &GameDataZoneAnimalFriend::awardChance},
});

// AnimalFriendsFromGrizmeks is required although its member is a MessageList and not a
// RequiredList.
const MessageType GameDataZone::s_type(0x7DB194A8, MessageFields<GameDataZone>{
    {0, "UniqueId", &GameDataZone::uniqueId},
    {1, "Enabled", &GameDataZone::enabled},
    {2, "AnimalFriendsFromGrizmeks", &GameDataZone::animalFriendsFromGrizmeks, required},
});
// clang-format on

}
