#include "progress/zones/BuilderSaveData.h"
#include "progress/animals/AnimalFriendManager.h"
#include "progress/animals/AnimalFriendStorage.h"
#include "progress/wallets/GemStorage.h"
#include "services/adverts/RewardedVideoStatus.h"

int ActivePinData::MissingAnimals() const {
    return TruncateToInt(double(AnimalCount) - AnimalFriendManager::Instance()->Storage().TotalCount(AnimalType));
}

bool ActivePinData::IsAffordable() const {
    return GemStorage::TotalCount() >= GemCost ||
           (VideoPurchase && RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true));
}
