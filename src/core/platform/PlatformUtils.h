#pragma once
#include <string>
#include <string_view>

namespace Quovell::PlatformUtils {

// The platform whose content, store and server settings the game uses.
constexpr std::string_view GetActivePlatformIdentifier() { return "android"; }
std::string GetActivePlatformBundleId();

// Deletes downloaded content: all of it, or what has not been used for that long. False if that failed.
bool ClearCache();
bool ClearCache(int expirationSeconds);

}

namespace PlatformUtils = Quovell::PlatformUtils;
