#include "online/adverts/FullScreenAdverts.h"
#include "core/systems/ProcessManager.h"
#include "online/adverts/QVAdvertisement.h"

Routine WatchFullScreenAdverts(Ref<Component> owner, Callback<void(bool)> onAdvert) {
    Ref<QVAdvertisement> adverts;
    co_await Until([&] {
        adverts = ProcessManager::GetSystemSafe<QVAdvertisement>();
        return adverts && adverts->IsInitialised();
    });
    const auto telling = [onAdvert](bool showing) {
        return [onAdvert, showing](AdProviderType, AdFormatType format) {
            if (format == AdFormatType::Interstitial || format == AdFormatType::RewardedVideo) onAdvert(showing);
        };
    };
    adverts->OnShown().Add(*owner, telling(true));
    adverts->OnHidden().Add(*owner, telling(false));
}
