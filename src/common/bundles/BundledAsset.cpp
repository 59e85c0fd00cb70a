/*
 * Finds parts of bundled files by name and words the errors for failed loads. AsListed uses
 * SubAsset and ReportMissingComponent, and AsObject uses ReportMissingPart.
 */
#include "common/bundles/BundledAsset.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Paths.h"

std::optional<std::string> BundledAsset::GetAssetPathInBundle(const AssetBundle& bundle, std::string_view assetName) {
    for (std::string& path : bundle.AssetPaths())
        if (EqualIgnoringCase(Paths::Stem(path), assetName)) return std::move(path);
    return {};
}

Ref<Asset> BundledAsset::SubAsset() const {
    if (!m_bundle) return {};
    // Goes through the loaded parts in order, so the first of several parts with the same name
    // wins.
    for (const Ref<Asset>& part : m_bundle->LoadAll(m_info.assetPath))
        if (part->Name() == m_info.id) return part;
    return {};
}

void BundledAsset::ReportMissingPart(std::string_view className) {
    QVOutput::LogError("failed to load asset of type: {}", className);
}

void BundledAsset::ReportMissingComponent(std::string_view className) const {
    // Loading the file as a plain Object tells a missing component apart from a file that did not
    // load.
    if (AsObject<Object>()) QVOutput::LogError("Cannot find component of type {} in asset {}.", className, m_info.id);
    else QVOutput::LogError("Failed to load asset from path {} in bundle {}.", m_info.assetPath, m_info.bundleName);
}
