#pragma once
#include "services/platform/ServiceCalls.h"

// Functions of a phone's advert services. In this desktop version of the game, they do nothing, or only add the call to
// the list ServiceCalls::Recorded().
namespace Quovell::Advertisement {

namespace NativeBridge {

constexpr bool IsAdSdkLoggingEnabled() { return false; }
inline void SetupAdSdkLogging() {}
inline void RegisterAppForAdNetworkAttribution() {}
inline void UpdateConversionValue(int /*conversionValue*/) {}

}

// On Android, an advert network must register the classes that show its adverts. These functions only simulate the
// registration.
namespace AndroidUtility {

inline void RegisterAdProviderActivity(std::string_view className) {
    ServiceCalls::Record("Advertisement.RegisterAdProviderActivity", {{"class", className}});
}
inline void UnregisterAdProviderActivity(std::string_view className) {
    ServiceCalls::Record("Advertisement.UnregisterAdProviderActivity", {{"class", className}});
}

}

}
