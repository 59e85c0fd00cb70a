#pragma once
#include "core/systems/ISystem.h"

// Limits how many rewarded videos the player may watch. A system of the application.
// Stand-in: nothing is counted, and no video is ever allowed.
class RewardedVideoStatus : public PlainSystem {
public:
    static bool RewardedVideoWatchAllowed(bool /*checkAdvertisement*/) { return false; }
};
