/*
 * Holds the settings that AssetManager reads. There are no setters, so code that has the asset can
 * only read it. The folder functions build a full path on each call, while the file name functions
 * return bare names; AssetManager joins the two, with a folder for the active platform between
 * them.
 */
#pragma once
#include "core/Engine.h"

// Lists the bundle groups, and says where catalogues and bundles are stored. The content builder makes this asset from
// content/bundles.yaml.
class AssetManagerConfiguration : public Asset {
public:
    struct BundleGroup {
        std::string GroupName;
        std::vector<std::string> BundleNames;

        DESCRIBE(BundleGroup, void, GroupName, BundleNames)
    };

    // Returns the bundles of the first group with exactly this name, or nothing if there is none.
    std::span<const std::string> GetBundlesForGroup(std::string_view groupName) const;
    std::vector<std::string> GetAllBundlesInAllGroups() const;

    std::string InAppBundlesFolder() const;
    std::string BundlesCatalogueFolder() const;
    const std::string& InAppBundleCatalogueFilename() const { return m_inAppBundleCatalogueFilename; }
    // Looked for in the package like the in-app one, although the bundles it lists are found under
    // a url.
    const std::string& DownloadBundleCatalogueFilename() const { return m_downloadBundleCatalogueFilename; }
    const std::string& ExternalAssetsCatalogueFilename() const { return m_externalAssetsCatalogueFilename; }
    bool CreateBuildCodeSubfolder() const { return m_createBuildCodeSubfolder; }

    bool InAppBundleCRCLoadCheck() const { return m_inAppBundleCRCLoadCheck; }
    bool DownloadBundleCRCLoadCheck() const { return m_downloadBundleCRCLoadCheck; }
    bool InAppPlatformDownloadBundleCRCLoadCheck() const { return m_inAppPlatformDownloadBundleCRCLoadCheck; }
    int BundleCacheExpirationDays() const { return m_bundleCacheExpirationDays; } // negative: bundles never expire

private:
    // Order matters when two groups share a name, because the search stops at the first.
    std::vector<BundleGroup> m_assetBundleGroups;

    // Relative to the package folder. The same default for both puts the installed catalogue next
    // to its bundles.
    std::string m_inAppBundlesFolder = "AssetBundles", m_bundlesCatalogueFolder = "AssetBundles";
    std::string m_inAppBundleCatalogueFilename = "inapp_catalogue";
    std::string m_downloadBundleCatalogueFilename = "download_catalogue";
    std::string m_externalAssetsCatalogueFilename = "external_catalogue";
    bool m_inAppBundleNamesAppendCRC = true; // used by the content builder only
    // If true, the build code becomes a folder between the url and the platform folder.
    bool m_createBuildCodeSubfolder = false;

    bool m_inAppBundleCRCLoadCheck = false, m_downloadBundleCRCLoadCheck = false;
    bool m_inAppPlatformDownloadBundleCRCLoadCheck = false;
    // With this default, Init drops bundles that have been unused for 30 × 86,400 = 2,592,000
    // seconds.
    int m_bundleCacheExpirationDays = 30;

    DESCRIBE(AssetManagerConfiguration, Asset, m_assetBundleGroups, m_inAppBundlesFolder, m_bundlesCatalogueFolder,
             m_inAppBundleCatalogueFilename, m_downloadBundleCatalogueFilename, m_externalAssetsCatalogueFilename,
             m_inAppBundleNamesAppendCRC, m_createBuildCodeSubfolder, m_inAppBundleCRCLoadCheck,
             m_downloadBundleCRCLoadCheck, m_inAppPlatformDownloadBundleCRCLoadCheck, m_bundleCacheExpirationDays)
};
