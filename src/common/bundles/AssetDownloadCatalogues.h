#pragma once
#include "common/bundles/AssetBundleCatalogue.h"
#include "core/systems/ISystem.h"

// Fetches the content network's catalogue of external bundles, every minute until it is in. A change of status
// raises "CatalogueStatusUpdated" with this system. The application registers it; live events start it.
class AssetDownloadCatalogues : public PlainSystem {
public:
    ENUMERATION(CatalogueStatus, Unknown, Downloaded, LoadedFromCache, FailedToDownload)

    AssetDownloadCatalogues();

    // Nothing happens while a download is under way.
    void DownloadCatalogues(bool useCachingLogic, bool alwaysReDownload);
    bool AreCataloguesBeingDownloaded() const { return m_isDownloading; }
    bool AreCataloguesOfTypeDownLoaded(AssetBundleInfo::AssetBundleType type, bool allowCachedLoad) const;

private:
    bool IsIn(bool allowCachedLoad) const;
    void Shutdown();
    void UpdateDownloadedCatalogueStatus(bool success);
    Routine PollCatalogues(bool useCachingLogic);

    const std::string m_url;
    CatalogueStatus m_status = CatalogueStatus::Unknown;
    bool m_isDownloading = false;
    Ref<Running> m_cataloguePoller;
};
