#pragma once
#include "common/bundles/AssetBundleInfo.h"
#include "engine/text/Strings.h"

// Helpers for asset bundles that an app store delivers on demand. Such downloads are turned off: the game expects all
// bundles in its content package.
namespace AssetManagerUtility {

constexpr bool IsOnDemandResourcesEnabled() { return false; }
constexpr bool ShouldTreatBundleAsPlatformDownload(AssetBundleInfo::AssetBundleType type) {
    return IsOnDemandResourcesEnabled() && type == AssetBundleInfo::AssetBundleType::PlatformDownload;
}
// Returns the tag of a bundle in an on-demand service: "menu/fonts" becomes "menu_fonts".
inline std::string GetBundleTagForName(std::string_view bundleName) {
    return Trimmed(bundleName).empty() ? "" : ReplaceAll(ReplaceAll(bundleName, "\\", "_"), "/", "_");
}

}
