#include "services/adverts/FullScreenAdverts.h"
#include "services/adverts/AdHelper.h"
#include "services/adverts/QVAdvertisement.h"

Routine WatchFullScreenAdverts(Ref<Component> owner, Callback<void(bool)> onAdvert) {
    co_await QVAdvertisement::WaitUntilInitialised();
    const auto telling = [onAdvert](bool showing) {
        return [onAdvert, showing](AdProviderType, AdFormatType format) {
            if (AdHelper::CoversTheGame(format)) onAdvert(showing);
        };
    };
    AdCallback& hub = QVAdvertisement::Instance().GetAdCallback();
    hub.OnShown.Add(*owner, telling(true));
    hub.OnHidden.Add(*owner, telling(false));
}
