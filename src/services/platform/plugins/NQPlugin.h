#pragma once
#include <string>
#include <string_view>

// Platform functions of the publisher's game library. In this desktop version of the game, they return fixed answers or
// call the engine.
namespace NQPlugin {

std::string GetInternalStoragePath();
inline std::string GetExternalStoragePath() { return GetInternalStoragePath(); }

void CopyToClipboard(std::string_view text);

constexpr bool IsDevicePortrait() { return true; }
constexpr bool IsRotationLocked() { return false; }
constexpr bool IsiCloudAvailable() { return false; }

// Functions that only phones need. In this desktop version of the game, they do nothing.
inline void Init() {}
inline void OnActivate() {}
inline void OnDeactivate() {}
inline void OnApplicationPause(bool /*paused*/) {}
inline void DisplayUIAlertView(std::string_view /*title*/, std::string_view /*message*/, std::string_view /*button*/) {}

}

// Functions for sharing a message through other apps on a phone. In this desktop version of the game, ShareMessage does
// nothing.
namespace NQSocial {

constexpr bool IsAvailable() { return false; }
inline void ShareMessage(std::string_view /*text*/) {}

}

// Functions for advertising the publisher's other games, for example by opening their pages in the app store.
namespace NQCrossPromotion {

void OpenAppStore(std::string_view appID);
constexpr bool CanOpenAppUrlScheme(std::string_view /*scheme*/) { return false; }
inline std::string GetAdvertisingIdentifier() { return {}; }

}

// Functions for the home-screen widget of some phones. In this desktop version of the game, they do nothing.
namespace AmazonPhonePlugin {

inline void init() {}
inline void SetLocalisedStrings(long long /*newHighScore*/ = 0) {}
inline void OnAppGainedFocus() {}
inline void OnAppTerminate() {}

}
