#pragma once
#include "common/messages/schema/ZoneMessages.h"
#include "services/tuning/PayloadNetworkMessage.h"

// Settings of a zone. A zone without settings is not available.
struct GameData_Zone : PayloadNetworkMessage<GameServerAPI::GameDataZone, GameData_Zone> {
    struct AnimalFriendData {
        AnimalFriendType animalFriendType = AnimalFriendType::Invalid;
        float awardChance = 100;

        DESCRIBE(AnimalFriendData, void, animalFriendType, awardChance)
    };

    const AnimalFriendData* GetAnimalFriendData(AnimalFriendType type) const;
    // A relative weight: an animal with the value 2 is freed twice as often as an animal with the value 1.
    float GetAwardChanceAnimalFriend(AnimalFriendType type) const;

    bool enabled = true;
    TrackZone uniqueId = TrackZone::Invalid;
    std::vector<AnimalFriendData> animalFriendsFromGrizmeks;

    DESCRIBE(GameData_Zone, void, enabled, uniqueId, animalFriendsFromGrizmeks)
};
