#include "services/tuning/ZoneSections.h"
#include <algorithm>

const GameData_Zone::AnimalFriendData* GameData_Zone::GetAnimalFriendData(AnimalFriendType type) const {
    const auto found = std::ranges::find(animalFriendsFromGrizmeks, type, &AnimalFriendData::animalFriendType);
    return found == animalFriendsFromGrizmeks.end() ? nullptr : &*found;
}

float GameData_Zone::GetAwardChanceAnimalFriend(AnimalFriendType type) const {
    const AnimalFriendData* data = GetAnimalFriendData(type);
    return data ? data->awardChance : 0;
}
