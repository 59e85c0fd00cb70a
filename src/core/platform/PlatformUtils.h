#pragma once
#include <string>
#include <string_view>

namespace Quovell::PlatformUtils {

// The platform whose content, store and server settings the game uses.
constexpr std::string_view GetActivePlatformIdentifier() { return "android"; }
std::string GetActivePlatformBundleId();

// Deletes all downloaded content. Returns false if that has failed.
bool ClearCache();
// Deletes downloaded content that has not been used for this time. Returns false if that has failed.
bool ClearCache(int expirationSeconds);

}

namespace PlatformUtils = Quovell::PlatformUtils;
