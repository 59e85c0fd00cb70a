#pragma once
#include "services/platform/ServiceCalls.h"

// What the advert library asks of a phone's own code.
namespace Quovell::Advertisement {

// This platform has neither a log of the networks' SDKs nor an attribution of its own.
namespace NativeBridge {

constexpr bool IsAdSdkLoggingEnabled() { return false; }
inline void SetupAdSdkLogging() {}
inline void RegisterAppForAdNetworkAttribution() {}
inline void UpdateConversionValue(int /*conversionValue*/) {}

}

// Names the activities in which a network shows its adverts.
namespace AndroidUtility {

inline void RegisterAdProviderActivity(std::string_view className) {
    ServiceCalls::Record("Advertisement.RegisterAdProviderActivity", {{"class", className}});
}
inline void UnregisterAdProviderActivity(std::string_view className) {
    ServiceCalls::Record("Advertisement.UnregisterAdProviderActivity", {{"class", className}});
}

}

}
