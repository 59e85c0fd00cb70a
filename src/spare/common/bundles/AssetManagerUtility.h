#pragma once
#include "common/bundles/AssetBundleInfo.h"
#include "engine/text/Strings.h"

// About bundles that a platform delivers on demand. Ours has no such service, so they lie in the package.
namespace AssetManagerUtility {

constexpr bool IsOnDemandResourcesEnabled() { return false; }
constexpr bool ShouldTreatBundleAsPlatformDownload(AssetBundleInfo::AssetBundleType type) {
    return IsOnDemandResourcesEnabled() && type == AssetBundleInfo::AssetBundleType::PlatformDownload;
}
// Under which such a service knows the bundle.
inline std::string GetBundleTagForName(std::string_view bundleName) {
    return Trimmed(bundleName).empty() ? "" : ReplaceAll(ReplaceAll(bundleName, "\\", "_"), "/", "_");
}

}
