/*
 * Finds assets in bundles that are already loaded, on behalf of the Load templates in the header.
 * Each search goes from the asset name to its catalogue entry and from there to the bundle, and
 * ends in a BundledAsset that pairs the two. The templates then take the object out of it, at once
 * or in the next frame. Nothing here loads a bundle, so the caller must have done that first.
 */
#include "common/bundles/AssetManager.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"

namespace {

// Returns nullopt so that a search can log its reason and give up in one statement.
template <class... Values> std::nullopt_t NotFound(fmt::format_string<Values...> format, Values&&... values) {
    QVOutput::LogError("AssetManager: " + fmt::format(format, std::forward<Values>(values)...));
    return std::nullopt;
}

}

std::vector<std::string> AssetManager::GetAllBundlesForAsset(std::string_view name) const {
    const AssetInfo* asset = Catalogue().GetAssetInfo(name);
    if (name.empty()) NotFound("Attempting to get bundles for asset with blank name");
    else if (!asset) NotFound("Could not find asset with name {}.", name);
    else if (const AssetBundleInfo* bundle = Catalogue().GetBundleInfo(asset->bundleName)) return bundle->dependencies;
    else NotFound("Could not find bundles for asset with name {}.", name);
    return {};
}

std::optional<BundledAsset> AssetManager::FindAssetBundleAndInfo(std::string_view name, std::string_view bundle,
                                                                 bool okIfMissing) const {
    if (name.empty()) return NotFound("Attempting to find asset with blank name");
    const AssetInfo* listed = Catalogue().GetAssetInfo(name, bundle);
    if (!listed) {
        if (okIfMissing) return {};
        return NotFound("Could not find asset with name {}{}{}", name, bundle.empty() ? "" : " in specific bundle ",
                        bundle);
    }
    // okIfMissing does not cover this case: a listed asset whose bundle is not loaded is still an
    // error.
    if (!IsBundleLoaded(listed->bundleName))
        return NotFound("Attempting to find asset {} in bundle {} which is not loaded", name, listed->bundleName);

    AssetInfo asked = *listed;
    // Use the caller's spelling, not the catalogue's: names of assets that share a file are case-sensitive.
    asked.id = name;
    return BundledAsset(FindBundleByName(listed->bundleName), std::move(asked));
}

std::optional<BundledAsset> AssetManager::FindAssetBundleAndPath(std::string_view name, std::string_view bundle) const {
    if (name.empty()) return NotFound("Attempting to find asset with blank name.");
    const AssetInfo* listed = Catalogue().GetAssetInfo(name, bundle);
    if (!listed && bundle.empty())
        return NotFound("Could not find asset with name {} - specify bundle name if asset is in an external bundle.",
                        name);
    // The catalogue's bundle name replaces the argument, which may be empty, so that the steps
    // below work the same for listed and unlisted assets.
    if (listed) bundle = listed->bundleName;
    if (!IsBundleLoaded(bundle))
        return NotFound("Attempting to find asset {} in bundle {} which is not loaded.", name, bundle);

    const Ref<AssetBundle> loaded = FindBundleByName(bundle);
    if (listed) return BundledAsset(loaded, *listed);
    const std::optional<std::string> path = BundledAsset::GetAssetPathInBundle(*loaded, name);
    if (!path) return NotFound("Could not find asset with name {} in specific bundle {}.", name, bundle);
    return BundledAsset(loaded, {std::string(name), *path, std::string(bundle)});
}

void AssetManager::ReportAssetNotLoaded(const BundledAsset& asset) {
    QVOutput::LogError("AssetManager:LoadAsset - Could not find asset {} in bundle {}", asset.Info().assetPath,
                       asset.Info().bundleName);
}

void AssetManager::ReportObjectNotLoaded(const BundledAsset& asset, std::string_view bundle) {
    QVOutput::LogError("AssetManager:LoadObject - Could not find asset at path {} in bundle {}", asset.Info().assetPath,
                       bundle);
}

// The function passed in holds its own copy of the BundledAsset, so it does not depend on the call
// that started it. A failed search does not come here: the async templates then call onLoaded
// straight away, before they return.
void AssetManager::InNextFrame(std::function<void()> load) {
    QVCoroutine::Start(CallAfter(NextFrame(), std::move(load)));
}
