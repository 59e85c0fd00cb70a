#include "online/adverts/QVAdvertisement.h"
#include "core/systems/ProcessManager.h"
#include "online/platform/ServiceSettings.h"

bool QVAdvertisement::IsRewardedVideoAvailable() {
    const Ref<QVAdvertisement> adverts = ProcessManager::GetSystemSafe<QVAdvertisement>();
    return adverts && adverts->IsInitialised() && ServiceSettings::rewardedReady();
}
