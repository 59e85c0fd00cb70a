#pragma once
#include <string>
#include <string_view>

// What the publisher's game library knows of the platform. Here these are fixed answers or calls of the engine.
namespace NQPlugin {

// Both are the data folder.
std::string GetInternalStoragePath();
inline std::string GetExternalStoragePath() { return GetInternalStoragePath(); }

void CopyToClipboard(std::string_view text);

constexpr bool IsDevicePortrait() { return true; }
constexpr bool IsRotationLocked() { return false; }
constexpr bool IsiCloudAvailable() { return false; }

// This platform has nothing to do for these.
inline void Init() {}
inline void OnActivate() {}
inline void OnDeactivate() {}
inline void OnApplicationPause(bool /*paused*/) {}
inline void DisplayUIAlertView(std::string_view /*title*/, std::string_view /*message*/, std::string_view /*button*/) {}

}

// Sharing, which this platform does not offer.
namespace NQSocial {

constexpr bool IsAvailable() { return false; }
inline void ShareMessage(std::string_view /*text*/) {}

}

// The way to the publisher's other games.
namespace NQCrossPromotion {

void OpenAppStore(std::string_view appID);
constexpr bool CanOpenAppUrlScheme(std::string_view /*scheme*/) { return false; }
inline std::string GetAdvertisingIdentifier() { return {}; }

}

// A widget on the home screen of some phones; this platform has none.
namespace AmazonPhonePlugin {

inline void init() {}
inline void SetLocalisedStrings(long long /*newHighScore*/ = 0) {}
inline void OnAppGainedFocus() {}
inline void OnAppTerminate() {}

}
