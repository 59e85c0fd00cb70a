/*
 * Looks up bundle groups and turns the stored folder names into full paths under the package
 * folder.
 */
#include "common/bundles/AssetManagerConfiguration.h"
#include "core/files/ResourceUtils.h"
#include "engine/io/Folders.h"

REGISTER_TYPE(AssetManagerConfiguration);

std::span<const std::string> AssetManagerConfiguration::GetBundlesForGroup(std::string_view groupName) const {
    const auto group = std::ranges::find(m_assetBundleGroups, groupName, &BundleGroup::GroupName);
    if (group == m_assetBundleGroups.end()) return {};
    // The span points into this asset, so it must not be used after the asset is gone.
    return group->BundleNames;
}

std::vector<std::string> AssetManagerConfiguration::GetAllBundlesInAllGroups() const {
    std::vector<std::string> names;
    // A bundle that belongs to several groups appears once for each of them.
    for (const BundleGroup& group : m_assetBundleGroups)
        std::ranges::copy(group.BundleNames, std::back_inserter(names));
    return names;
}

std::string AssetManagerConfiguration::InAppBundlesFolder() const {
    return ResourceUtils::CombinePaths(Folders::Package(), m_inAppBundlesFolder);
}

std::string AssetManagerConfiguration::BundlesCatalogueFolder() const {
    return ResourceUtils::CombinePaths(Folders::Package(), m_bundlesCatalogueFolder);
}
