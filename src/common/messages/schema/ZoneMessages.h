/*
 * Declares the settings of a zone, each with a list of animal friends and their award chances;
 * ZoneMessages.cpp defines the field tables.
 */
#pragma once
#include "common/messages/AnimalFriendType.h"
#include "common/messages/Message.h"
#include "common/messages/TrackZone.h"

// Messages that configure zones.
namespace GameServerAPI {

struct GameDataZoneAnimalFriend {
    AnimalFriendType animalFriendType{};
    float awardChance = 0;
    static const MessageType s_type;
};

// The zone is off until enabled is set.
struct GameDataZone {
    TrackZone uniqueId{};
    bool enabled = false;
    MessageList<GameDataZoneAnimalFriend> animalFriendsFromGrizmeks;
    static const MessageType s_type;
};

}
