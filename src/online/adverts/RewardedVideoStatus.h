#pragma once
#include "core/systems/ISystem.h"
#include "online/adverts/QVAdvertisement.h"

// Limits how many rewarded videos the player may watch. A system of the application.
// Stand-in: nothing is counted, and there is no limit.
class RewardedVideoStatus : public PlainSystem {
public:
    static bool RewardedVideoWatchAllowed(bool checkAdvertisement) {
        return !checkAdvertisement || QVAdvertisement::IsRewardedVideoAvailable();
    }
    static void NotifyVideoWatched() {}
};
