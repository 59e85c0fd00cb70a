/*
 * Reports plug-ins as available unless videos are needed and cannot be watched now.
 */
#include "online/platform/ObjectMonitor.h"
#include "online/adverts/RewardedVideoStatus.h"

bool ObjectMonitor::CheckPlugInsAvailable(PlugIns needed) {
    return !HasFlag(needed, PlugIns::Videos) ||
           RewardedVideoStatus::RewardedVideoWatchAllowed(/*checkAdvertisement=*/true);
}
