#pragma once
#include "common/bundles/AssetBundleCatalogue.h"
#include "core/systems/ISystem.h"

// Downloads the catalogue of external bundles from the content network, and tries again every minute until that
// succeeds. Raises the event "CatalogueStatusUpdated" when the status changes.
class AssetDownloadCatalogues : public PlainSystem {
public:
    ENUMERATION(CatalogueStatus, Unknown, Downloaded, LoadedFromCache, FailedToDownload)

    AssetDownloadCatalogues();

    // Does nothing while a download is in progress.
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
