/*
 * Maps an advert provider type to the function that creates it, and reads the platform number from
 * the device.
 */
#include "services/adverts/providers/PlatformConstant.h"
#include "engine/device/Device.h"
#include "services/adverts/stub/StubAdMediator.h"

namespace Quovell::Advertisement::PlatformConstant {

namespace {

// Gives every provider class the same function signature, as AdProviderClass requires.
template <class T> std::unique_ptr<AdProvider> Make(const AdProviderContext& context) {
    return std::make_unique<T>(context);
}

}

int GetRuntimePlatform() { return Device::platformNumber(); }

AdProviderClass TryGetAdProviderClassType(AdProviderType type) {
    return type == AdProviderType::Stub ? &Make<StubAdMediator> : nullptr;
}

}
